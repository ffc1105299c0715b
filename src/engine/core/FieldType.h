#pragma once

#include <string>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/core/Math.h"
#include "engine/core/Object.h"
#include "engine/io/Json.h"

namespace engine {

class Component;
class Curve;
class Gradient;

// Where the references of a template lead while its fields are read. What is wrong with a value is reported
// with file and place, and the field keeps its default.
class FieldReader {
 public:
  // The object that a reference names, or none. A reference in a template is a path inside it, or the name of
  // another template or of an asset.
  virtual Object* FindObject(const std::string& reference, const std::type_info& wanted) = 0;
  // None when no colour has the name.
  virtual std::optional<Color> FindColor(const std::string&) { return std::nullopt; }
  virtual void Report(const std::string& problem) = 0;

 protected:
  ~FieldReader() = default;
};

// From the objects of a template to those of the copy being made.
using ObjectMap = std::unordered_map<const Object*, Object*>;

// What can be done with a field without knowing its C++ type.
class FieldType {
 public:
  virtual void Read(void* field, const Json& value, FieldReader& reader) const = 0;
  virtual Json Write(const void* field) const = 0;
  // References to objects that were copied too then lead to their copies.
  virtual void Copy(void* to, const void* from, const ObjectMap& copies) const = 0;
  // For references to something in the scene. Pointed at an object they lead to it, or to its component that
  // fits; false when there is none.
  virtual bool IsUnsetReference(const void*) const { return false; }
  virtual bool PointAt(void*, Object*) const { return false; }

 protected:
  ~FieldType() = default;
};

// --- Kinds of fields
// ----------------------------------------------------------------------------------------------- A type
// becomes a kind of field by two functions in its own namespace:
//   void ReadField(Curve& field, const Json& value, FieldReader& reader);
//   Json WriteField(const Curve& field);
// and, if it holds references, MapField(field, copies). A struct with a RECORD line needs neither.

void ReadField(bool& field, const Json& value, FieldReader& reader);
void ReadField(int& field, const Json& value, FieldReader& reader);
void ReadField(int64_t& field, const Json& value, FieldReader& reader);
void ReadField(float& field, const Json& value, FieldReader& reader);
void ReadField(double& field, const Json& value, FieldReader& reader);
void ReadField(std::string& field, const Json& value, FieldReader& reader);
// [x, y, …]
void ReadField(Vector2& field, const Json& value, FieldReader& reader);
void ReadField(Vector3& field, const Json& value, FieldReader& reader);
void ReadField(Vector4& field, const Json& value, FieldReader& reader);
// Degrees about z, or [x, y, z].
void ReadField(Quaternion& field, const Json& value, FieldReader& reader);
// "RRGGBB", "RRGGBBAA", [r, g, b, a] or the name of one.
void ReadField(Color& field, const Json& value, FieldReader& reader);
// [x, y, width, height]
void ReadField(Rect& field, const Json& value, FieldReader& reader);

// A number, or {"keys": [[time, value, in tangent, out tangent], …], "before": "Once", "after": "Loop"}.
void ReadField(Curve& field, const Json& value, FieldReader& reader);
// A colour, or {"colors": [[time, "RRGGBB"], …], "alphas": [[time, alpha], …]}.
void ReadField(Gradient& field, const Json& value, FieldReader& reader);

Json WriteField(const Curve& field);
Json WriteField(const Gradient& field);
Json WriteField(const Vector2& field);
Json WriteField(const Vector3& field);
Json WriteField(const Vector4& field);
Json WriteField(const Quaternion& field);
Json WriteField(const Color& field);
Json WriteField(const Rect& field);
template <class T>
requires(std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) Json WriteField(const T& field) {
  return field;
}

namespace detail {

Object* ReadReference(const Json& value, const std::type_info& wanted, FieldReader& reader);
Json WriteReference(const Object* object);

// The object itself as a T, or the T that a scene object carries.
template <class T>
T* As(Object* object);

struct RecordReader {
  const Json& Value;
  FieldReader& Reader;
  template <class... F>
  void operator()(const char* names, F&... fields);
};
struct RecordWriter {
  Json Value = Json::NewObject();
  template <class... F>
  void operator()(const char* names, F&... fields);
};
struct RecordMapper {
  const ObjectMap& Copies;
  template <class... F>
  void operator()(const char* names, F&... fields);
};

// Takes the next name off "BodyText, MAYBE(Icon)".
struct FieldName {
  std::string Name;
  bool MayBeUnset = false;
};
FieldName NextFieldName(const char*& names);

}  // namespace detail

template <class T>
concept Record =
    std::is_class_v<T> && !std::is_base_of_v<Counted, T> && requires(T record, detail::RecordMapper visitor) {
  record.VisitFields(visitor);
};

// By name or number.
template <NamedEnum T>
void ReadField(T& field, const Json& value, FieldReader& reader) {
  if (auto read = FindEnum<T>(value.AsText()))
    field = *read;
  else
    reader.Report(EnumTableOf(field).Type() + " has no value '" + value.AsText() + "'");
}
template <NamedEnum T>
Json WriteField(const T& field) {
  return NameOf(field);
}

template <class T>
void ReadField(Ref<T>& field, const Json& value, FieldReader& reader) {
  field = detail::As<T>(detail::ReadReference(value, typeid(T), reader));
}
template <class T>
Json WriteField(const Ref<T>& field) {
  return detail::WriteReference(dynamic_cast<const Object*>(field.Get()));
}

template <Record T>
void ReadField(T& field, const Json& value, FieldReader& reader) {
  detail::RecordReader visitor{value, reader};
  field.VisitFields(visitor);
}
template <Record T>
Json WriteField(const T& field) {
  detail::RecordWriter visitor;
  const_cast<T&>(field).VisitFields(visitor);
  return visitor.Value;
}

template <class T>
void ReadField(std::vector<T>& field, const Json& value, FieldReader& reader) {
  if (!value.IsList()) return reader.Report("a list is expected");
  field.clear();
  for (const Json& element : value) {
    T read{};
    ReadField(read, element, reader);
    field.push_back(std::move(read));
  }
}
template <class T>
Json WriteField(const std::vector<T>& field) {
  Json list = Json::NewList();
  for (const T& element : field) list.Add(WriteField(element));
  return list;
}

// Values hold no references.
template <class T>
void MapField(T&, const ObjectMap&) {}
template <class T>
void MapField(Ref<T>& field, const ObjectMap& copies) {
  auto copy = copies.find(dynamic_cast<const Object*>(field.Get()));
  if (copy != copies.end()) field = dynamic_cast<T*>(copy->second);
}
template <Record T>
void MapField(T& field, const ObjectMap& copies) {
  detail::RecordMapper visitor{copies};
  field.VisitFields(visitor);
}
template <class T>
void MapField(std::vector<T>& field, const ObjectMap& copies) {
  for (auto&& element : field) MapField(element, copies);
}

template <class F>
concept SceneReference = requires(F field) {
  field->Host();
}
|| requires(F field) {
  field->SiblingIndex();
};

template <class F>
const FieldType& FieldTypeOf() {
  struct Type final : FieldType {
    void Read(void* field, const Json& value, FieldReader& reader) const override {
      ReadField(*static_cast<F*>(field), value, reader);
    }
    Json Write(const void* field) const override { return WriteField(*static_cast<const F*>(field)); }
    void Copy(void* to, const void* from, const ObjectMap& copies) const override {
      *static_cast<F*>(to) = *static_cast<const F*>(from);
      MapField(*static_cast<F*>(to), copies);
    }
    bool IsUnsetReference(const void* field) const override {
      if constexpr (SceneReference<F>) return !*static_cast<const F*>(field);
      return false;
    }
    bool PointAt(void* field, Object* object) const override {
      if constexpr (SceneReference<F>) {
        using Target = std::remove_pointer_t<decltype(static_cast<F*>(field)->Get())>;
        *static_cast<F*>(field) = detail::As<Target>(object);
        return static_cast<bool>(*static_cast<F*>(field));
      }
      return false;
    }
  };
  static const Type type;
  return type;
}

namespace detail {

Component* FindComponentOf(Object* object, bool (*isWanted)(Component*));

template <class T>
T* As(Object* object) {
  if (T* typed = dynamic_cast<T*>(object)) return typed;
  return dynamic_cast<T*>(
      FindComponentOf(object, [](Component* component) { return dynamic_cast<T*>(component) != nullptr; }));
}

template <class... F>
void RecordReader::operator()(const char* names, F&... fields) {
  auto read = [&](auto& field) {
    if (Json member = Value[NextFieldName(names).Name]) ReadField(field, member, Reader);
  };
  (read(fields), ...);
}
template <class... F>
void RecordWriter::operator()(const char* names, F&... fields) {
  (Value.Set(NextFieldName(names).Name, WriteField(fields)), ...);
}
template <class... F>
void RecordMapper::operator()(const char*, F&... fields) {
  (MapField(fields, Copies), ...);
}

}  // namespace detail

}  // namespace engine
