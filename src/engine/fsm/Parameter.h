#pragma once

#include <string>
#include <vector>

#include "engine/fsm/Variable.h"

namespace engine::fsm {

// A value of an action that content sets: a constant, a variable of the machine, or none (which is not the
// default). It reads and is written like a plain value; written while bound, it writes the variable.
template <class T>
class Parameter {
 public:
  Parameter() = default;
  template <class U>
  requires std::is_convertible_v<U, T> Parameter(U constant) : m_Constant(std::move(constant)) {}

  const T& Get() const { return m_Variable ? m_Variable->Value : m_Constant; }
  operator const T&() const { return Get(); }
  bool operator==(const T& other) const requires std::is_class_v<T> { return Get() == other; }

  template <class U>
  requires std::is_convertible_v<U, T> Parameter& operator=(U value) {
    (m_Variable ? m_Variable->Value : m_Constant) = std::move(value);
    m_IsNone = false;
    return *this;
  }

  bool IsNone() const { return m_IsNone; }
  void SetNone() {
    m_Variable = nullptr;
    m_IsNone = true;
  }

  // From now on it stands for this variable; another kind throws InvalidCast.
  void Bind(Variable* variable) {
    if (variable) variable->As<T>();
    m_Variable = static_cast<VariableOf<T>*>(variable);
    m_IsNone = false;
  }
  Variable* Bound() const { return m_Variable.Get(); }

 private:
  T m_Constant{};
  Pin<VariableOf<T>> m_Variable;
  bool m_IsNone = false;
};

// Where an action leaves a result: a variable of the machine. Without one the result is dropped.
template <class T>
class Store {
 public:
  Store& operator=(T value) {
    if (m_Variable) m_Variable->Value = std::move(value);
    return *this;
  }
  void Bind(Variable* variable) {
    if (variable) variable->As<T>();
    m_Variable = static_cast<VariableOf<T>*>(variable);
  }
  Variable* Bound() const { return m_Variable.Get(); }

 private:
  Pin<VariableOf<T>> m_Variable;
};

// The name of an event that an action sends. An unset one sends nothing.
struct EventName {
  EventName() = default;
  EventName(std::string name) : Name(std::move(name)) {}
  EventName(const char* name) : Name(name) {}
  explicit operator bool() const { return !Name.empty(); }

  std::string Name;
};

// A value to write into the variable `Name` of another machine: a constant, or a variable of the action's own
// machine, read when it is copied.
struct VariableEntry {
  std::string Name;
  Pin<Variable> Value;

  VariableKind Kind() const { return Value ? Value->Kind() : VariableKind::Undefined; }
  // Constants have no names of their own.
  bool IsBound() const { return Value && !Value->Name().empty(); }
};
using VariableEntries = std::vector<VariableEntry>;

// --- In templates: a constant, { "variable": name } or null ---
template <class T>
void ReadField(Parameter<T>& field, const Json& value, FieldReader& reader);
template <class T>
Json WriteField(const Parameter<T>& field);
template <class T>
void MapField(Parameter<T>& field, const ObjectMap& copies);
template <class T>
void ReadField(Store<T>& field, const Json& value, FieldReader& reader);
template <class T>
Json WriteField(const Store<T>& field);
template <class T>
void MapField(Store<T>& field, const ObjectMap& copies);
void ReadField(EventName& field, const Json& value, FieldReader& reader);
Json WriteField(const EventName& field);
// { "Hits": { "Int": 3 }, "Damage": { "variable": "Strength" } }
void ReadField(VariableEntries& field, const Json& value, FieldReader& reader);
Json WriteField(const VariableEntries& field);
void MapField(VariableEntries& field, const ObjectMap& copies);

}  // namespace engine::fsm
