#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine {
class FieldReader;
class Json;
class Material;
class SceneObject;
class Texture;
using ObjectMap = std::unordered_map<const Object*, Object*>;
}  // namespace engine

namespace engine::fsm {

class Variable;

ENUM(VariableKind, Undefined, Float, Int, Bool, Text, SceneObject, Object, Vector2, Vector3, Quaternion,
     Color, Rect, Material, Texture, Array, Enum);

// Resizable. Its elements have no names.
using Array = std::vector<Pin<Variable>>;

struct EnumValue {
  std::string Type;
  int Value = 0;
  RECORD(Type, Value)
  bool operator==(const EnumValue&) const = default;
};

struct KindFinder {
  static constexpr VariableKind Find(const float*) { return VariableKind::Float; }
  static constexpr VariableKind Find(const int*) { return VariableKind::Int; }
  static constexpr VariableKind Find(const bool*) { return VariableKind::Bool; }
  static constexpr VariableKind Find(const std::string*) { return VariableKind::Text; }
  static constexpr VariableKind Find(const Ref<SceneObject>*) { return VariableKind::SceneObject; }
  static constexpr VariableKind Find(const Ref<Object>*) { return VariableKind::Object; }
  static constexpr VariableKind Find(const Vector2*) { return VariableKind::Vector2; }
  static constexpr VariableKind Find(const Vector3*) { return VariableKind::Vector3; }
  static constexpr VariableKind Find(const Quaternion*) { return VariableKind::Quaternion; }
  static constexpr VariableKind Find(const Color*) { return VariableKind::Color; }
  static constexpr VariableKind Find(const Rect*) { return VariableKind::Rect; }
  static constexpr VariableKind Find(const Ref<Material>*) { return VariableKind::Material; }
  static constexpr VariableKind Find(const Ref<Texture>*) { return VariableKind::Texture; }
  static constexpr VariableKind Find(const Array*) { return VariableKind::Array; }
  static constexpr VariableKind Find(const EnumValue*) { return VariableKind::Enum; }
};
template <class T>
inline constexpr VariableKind KindOf = KindFinder::Find(static_cast<const T*>(nullptr));

template <class T>
class VariableOf;

// A named value of a state machine, through which machines hand each other what they know.
class Variable : public Counted {
 public:
  const std::string& Name() const { return m_Name; }
  VariableKind Kind() const { return m_Kind; }

  // The value. Asking for another kind throws InvalidCast.
  template <class T>
  T& As() {
    if (m_Kind != KindOf<T>) ThrowOtherKind(KindOf<T>);
    return static_cast<VariableOf<T>*>(this)->Value;
  }

  // Takes over the value of another variable. One of another kind throws InvalidCast.
  virtual void Assign(const Variable& other) = 0;
  // Independent of this one, down to the elements of an array.
  virtual Pin<Variable> Copy() const = 0;
  // For log lines.
  std::string ToText() const;

  // For templates.
  virtual void Read(const Json& value, FieldReader& reader) = 0;
  virtual Json Write() const = 0;
  virtual void MapReferences(const ObjectMap& copies) = 0;

 protected:
  Variable(std::string name, VariableKind kind) : m_Name(std::move(name)), m_Kind(kind) {}
  [[noreturn]] void ThrowOtherKind(VariableKind other) const;

 private:
  std::string m_Name;
  VariableKind m_Kind;
};

template <class T>
class VariableOf final : public Variable {
 public:
  explicit VariableOf(std::string name, T value = T())
      : Variable(std::move(name), KindOf<T>), Value(std::move(value)) {}

  void Assign(const Variable& other) override;
  Pin<Variable> Copy() const override;
  void Read(const Json& value, FieldReader& reader) override;
  Json Write() const override;
  void MapReferences(const ObjectMap& copies) override;

  T Value;
};

// In templates a value stands with its kind: { "Float": 1.5 }. None when the kind is unknown.
Pin<Variable> ReadVariable(std::string name, const Json& value, FieldReader& reader);
Json WriteVariable(const Variable& variable);

// The variables that parameters may stand for while they are read or copied.
class VariableScope {
 public:
  explicit VariableScope(const std::vector<Pin<Variable>>& variables);
  ~VariableScope();
  static Variable* Find(std::string_view name);

 private:
  const std::vector<Pin<Variable>>* m_Outer;
};

}  // namespace engine::fsm
