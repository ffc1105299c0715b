/*
 * Makes, reads, writes and copies variables whose kind is known only at run time. ReadVariable
 * picks the class by the kind's name in the JSON, and the virtual Read then fills the value
 * through the ReadField of its type. Arrays lead back into ReadVariable for each element, so they
 * can nest; WriteVariable goes the same way in reverse. VariableScope keeps one pointer, shared by
 * the whole file, to the list that Find searches, so scopes have to end in the reverse order of
 * their start.
 */
#include "engine/fsm/Variable.h"

#include "engine/core/FieldType.h"
#include "engine/draw/Material.h"
#include "engine/scene/SceneObject.h"

namespace engine::fsm {

using engine::MapField;
using engine::ReadField;
using engine::WriteField;

namespace {

template <class T>
const T& DeepCopy(const T& value) {
  return value;
}
// Preferred over the template for arrays. Copying the vector alone would share the pinned
// elements, and a change to one would show in both arrays.
Array DeepCopy(const Array& elements) {
  Array copies;
  for (const auto& element : elements) copies.push_back(element->Copy());
  return copies;
}

// An element that cannot be read is left out and the later ones move up: three elements with an
// unknown kind in the middle give an array of two.
void ReadField(Array& field, const Json& value, FieldReader& reader) {
  field.clear();
  for (const Json& element : value)
    if (Pin<Variable> variable = ReadVariable("", element, reader)) field.push_back(variable);
}
Json WriteField(const Array& field) {
  Json list = Json::NewList();
  for (const auto& element : field) list.Add(WriteVariable(*element));
  return list;
}
void MapField(Array& field, const ObjectMap& copies) {
  for (const auto& element : field) element->MapReferences(copies);
}

// The list of the innermost scope, owned by whoever opened it; null while none is open.
const std::vector<Pin<Variable>>* scope = nullptr;

}  // namespace

void Variable::ThrowOtherKind(VariableKind other) const {
  throw InvalidCast("the variable '" + m_Name + "' is of the kind " + NameOf(m_Kind) + ", not " +
                    NameOf(other));
}

std::string Variable::ToText() const {
  Json value = Write();
  // A text stands without quotes, other kinds as JSON.
  return value.IsText() ? value.AsText() : value.Write();
}

template <class T>
void VariableOf<T>::Assign(const Variable& other) {
  // Must come before the cast, which does not check the kind itself.
  if (other.Kind() != Kind()) ThrowOtherKind(other.Kind());
  // The copy is complete before Value changes, so an array may even be assigned to itself.
  Value = DeepCopy(static_cast<const VariableOf&>(other).Value);
}
template <class T>
Pin<Variable> VariableOf<T>::Copy() const {
  return new VariableOf(Name(), DeepCopy(Value));
}
template <class T>
void VariableOf<T>::Read(const Json& value, FieldReader& reader) {
  ReadField(Value, value, reader);
}
template <class T>
Json VariableOf<T>::Write() const {
  return WriteField(Value);
}
template <class T>
void VariableOf<T>::MapReferences(const ObjectMap& copies) {
  MapField(Value, copies);
}

namespace {

// With the kind's empty value.
Pin<Variable> MakeVariable(VariableKind kind, std::string name) {
  // VariableOf's methods are defined only in this file, so making a kind here also instantiates
  // them for code elsewhere that creates one.
  switch (kind) {
    case VariableKind::Float:
      return new VariableOf<float>(std::move(name));
    case VariableKind::Int:
      return new VariableOf<int>(std::move(name));
    case VariableKind::Bool:
      return new VariableOf<bool>(std::move(name));
    case VariableKind::Text:
      return new VariableOf<std::string>(std::move(name));
    case VariableKind::SceneObject:
      return new VariableOf<Ref<SceneObject>>(std::move(name));
    case VariableKind::Object:
      return new VariableOf<Ref<Object>>(std::move(name));
    case VariableKind::Vector2:
      return new VariableOf<Vector2>(std::move(name), Vector2(0));
    case VariableKind::Vector3:
      return new VariableOf<Vector3>(std::move(name), Vector3(0));
    case VariableKind::Quaternion:
      return new VariableOf<Quaternion>(std::move(name), NoRotation);
    case VariableKind::Color:
      return new VariableOf<Color>(std::move(name));
    case VariableKind::Rect:
      return new VariableOf<Rect>(std::move(name));
    case VariableKind::Material:
      return new VariableOf<Ref<Material>>(std::move(name));
    case VariableKind::Texture:
      return new VariableOf<Ref<Texture>>(std::move(name));
    case VariableKind::Array:
      return new VariableOf<Array>(std::move(name));
    case VariableKind::Enum:
      return new VariableOf<EnumValue>(std::move(name));
    case VariableKind::Undefined:
      break;
  }
  return nullptr;
}

}  // namespace

Pin<Variable> ReadVariable(std::string name, const Json& value, FieldReader& reader) {
  // Exactly one member is needed, since front() below takes the first as kind and content.
  if (value.Size() != 1 || !value.IsObject()) {
    reader.Report("a value with its kind is expected, like { \"Float\": 1.5 }");
    return nullptr;
  }
  auto [kindName, content] = value.Members().front();
  Pin<Variable> variable =
      MakeVariable(FindEnum<VariableKind>(kindName).value_or(VariableKind::Undefined), std::move(name));
  if (variable)
    variable->Read(content, reader);
  else
    reader.Report("there is no kind '" + kindName + "'");
  return variable;
}

Json WriteVariable(const Variable& variable) {
  return Json::NewObject({{NameOf(variable.Kind()), variable.Write()}});
}

VariableScope::VariableScope(const std::vector<Pin<Variable>>& variables)
    : m_Outer(std::exchange(scope, &variables)) {}
VariableScope::~VariableScope() {
  scope = m_Outer;
}

Variable* VariableScope::Find(std::string_view name) {
  if (!scope) return nullptr;
  // Only the innermost list is searched, not the outer ones; of two equal names the first wins.
  for (const auto& variable : *scope)
    if (variable->Name() == name) return variable.Get();
  return nullptr;
}

}  // namespace engine::fsm
