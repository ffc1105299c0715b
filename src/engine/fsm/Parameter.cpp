/*
 * Reads, writes and copies the parameters of actions. In JSON an object with a "variable" member
 * binds a variable; a parameter takes null as none and anything else as a constant. Bindings are
 * looked up by name in VariableScope, so the scope has to hold the right machine's variables
 * whenever these functions read or copy. In a copy, the same lookup moves a binding from the
 * original's variable to the one of that name in the copy.
 */
#include "engine/fsm/Parameter.h"

#include "engine/core/FieldType.h"
#include "engine/draw/Material.h"
#include "engine/scene/SceneObject.h"

namespace engine::fsm {

using engine::MapField;
using engine::ReadField;
using engine::WriteField;

namespace {

// { "variable": "Speed" }
bool IsBinding(const Json& value) {
  return value.IsObject() && value.Has("variable");
}

Variable* FindBound(const Json& value, FieldReader& reader) {
  std::string name = value.Text("variable");
  Variable* variable = VariableScope::Find(name);
  if (!variable) reader.Report("there is no variable '" + name + "'");
  return variable;
}

template <class Field>
void Bind(Field& field, const Json& value, FieldReader& reader) {
  try {
    // An unknown name has been reported by now and binds null, which leaves a parameter on its
    // constant. A variable of another kind throws before the field changes, so the field keeps
    // what it had.
    field.Bind(FindBound(value, reader));
  } catch (const InvalidCast& wrongKind) {
    reader.Report(wrongKind.Message());
  }
}

Json WriteBinding(const Variable& variable) {
  return Json::NewObject({{"variable", variable.Name()}});
}

}  // namespace

template <class T>
void ReadField(Parameter<T>& field, const Json& value, FieldReader& reader) {
  if (value.IsNull()) return field.SetNone();
  if (IsBinding(value)) return Bind(field, value, reader);
  // Starts from the present value, so what the reader for T doesn't set stays as it was.
  T constant = field.Get();
  ReadField(constant, value, reader);
  field = constant;
}

template <class T>
Json WriteField(const Parameter<T>& field) {
  if (field.IsNone()) return nullptr;
  return field.Bound() ? WriteBinding(*field.Bound()) : WriteField(field.Get());
}

template <class T>
void MapField(Parameter<T>& field, const ObjectMap& copies) {
  if (field.Bound()) return field.Bind(VariableScope::Find(field.Bound()->Name()));
  // The assignment below would turn none into a constant.
  if (field.IsNone()) return;
  T constant = field.Get();
  MapField(constant, copies);
  field = constant;
}

template <class T>
void ReadField(Store<T>& field, const Json& value, FieldReader& reader) {
  if (IsBinding(value)) return Bind(field, value, reader);
  if (!value.IsNull()) reader.Report("only a variable can take a result");
}

template <class T>
Json WriteField(const Store<T>& field) {
  return field.Bound() ? WriteBinding(*field.Bound()) : nullptr;
}

template <class T>
void MapField(Store<T>& field, const ObjectMap&) {
  if (field.Bound()) field.Bind(VariableScope::Find(field.Bound()->Name()));
}

// The template bodies are in this file, so a kind has to be listed below before other files can
// link with it. PARAMETER_KIND includes the store of the same kind; Array is a kind for stores
// alone.
#define STORE_KIND(...)                                                    \
  template void ReadField(Store<__VA_ARGS__>&, const Json&, FieldReader&); \
  template Json WriteField(const Store<__VA_ARGS__>&);                     \
  template void MapField(Store<__VA_ARGS__>&, const ObjectMap&);
#define PARAMETER_KIND(...)                                                    \
  template void ReadField(Parameter<__VA_ARGS__>&, const Json&, FieldReader&); \
  template Json WriteField(const Parameter<__VA_ARGS__>&);                     \
  template void MapField(Parameter<__VA_ARGS__>&, const ObjectMap&);           \
  STORE_KIND(__VA_ARGS__)
PARAMETER_KIND(float)
PARAMETER_KIND(int)
PARAMETER_KIND(bool)
PARAMETER_KIND(std::string)
PARAMETER_KIND(Ref<SceneObject>)
PARAMETER_KIND(Ref<Object>)
PARAMETER_KIND(Vector2)
PARAMETER_KIND(Vector3)
PARAMETER_KIND(Quaternion)
PARAMETER_KIND(Color)
PARAMETER_KIND(Rect)
PARAMETER_KIND(Ref<Material>)
PARAMETER_KIND(Ref<Texture>)
PARAMETER_KIND(EnumValue)
STORE_KIND(Array)

void ReadField(EventName& field, const Json& value, FieldReader& reader) {
  ReadField(field.Name, value, reader);
}
Json WriteField(const EventName& field) {
  return field.Name;
}

// Replaces the whole list. A constant is read under an empty name, by which IsBound tells it from
// a binding.
void ReadField(VariableEntries& field, const Json& value, FieldReader& reader) {
  field.clear();
  for (const auto& [name, entry] : value.Members())
    field.push_back(
        {name, IsBinding(entry) ? Pin<Variable>(FindBound(entry, reader)) : ReadVariable("", entry, reader)});
}

Json WriteField(const VariableEntries& field) {
  Json json = Json::NewObject();
  // An entry whose variable wasn't found has no value and is left out.
  for (const VariableEntry& entry : field)
    if (entry.Value)
      json.Set(entry.Name, entry.IsBound() ? WriteBinding(*entry.Value) : WriteVariable(*entry.Value));
  return json;
}

void MapField(VariableEntries& field, const ObjectMap& copies) {
  for (VariableEntry& entry : field) {
    if (!entry.Value) continue;
    if (entry.IsBound()) {
      entry.Value = VariableScope::Find(entry.Value->Name());
    } else {
      // Without a copy of its own, the entry would share the constant with the original, and
      // mapping the references would change both.
      entry.Value = entry.Value->Copy();
      entry.Value->MapReferences(copies);
    }
  }
}

}  // namespace engine::fsm
