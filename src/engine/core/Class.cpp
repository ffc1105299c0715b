/*
 * Finds classes by name or by an object's type, and lists their fields and methods for code that
 * knows them only by name. Classes enter the registry through Join. What a class contains is
 * collected on the first question about it, from a sample object that is made for this and dropped
 * again.
 */
#include "engine/core/Class.h"

#include "engine/core/Console.h"

namespace engine {

namespace {

struct Registry {
  std::unordered_map<std::string, const Class*> ByName;
  std::unordered_map<std::type_index, const Class*> ByType;
};

// Never freed: classes join before main and are asked for until the end.
Registry& Classes() {
  // Made on first use, so it is there for classes of other files, whatever order their static
  // objects are set up in.
  static auto* registry = new Registry;
  return *registry;
}

}  // namespace

void Class::Join(Class* joining) {
  Classes().ByType.emplace(joining->m_Type, joining);
  Classes().ByName.emplace(joining->m_QualifiedName, joining);
  // emplace keeps an existing entry, so the short name stays with the class that joined first.
  if (!Classes().ByName.emplace(joining->m_Name, joining).second)
    Console::Error("two classes are called " + joining->m_Name + "; content has to write the second as " +
                   joining->m_QualifiedName);
}

std::vector<const Class*> Class::All() {
  std::vector<const Class*> all;
  // A class can be listed under two names; counting only the short one gives it once.
  for (const auto& [name, type] : Classes().ByName)
    if (name == type->m_Name) all.push_back(type);
  std::ranges::sort(all, {}, &Class::m_Name);
  return all;
}

const Class* Class::Find(std::string_view name) {
  auto found = Classes().ByName.find(std::string(name));
  return found == Classes().ByName.end() ? nullptr : found->second;
}

const Class* Class::Of(const Counted& object) {
  // typeid gives the object's actual type. If that class never joined, the answer is null, even if
  // its base did.
  auto found = Classes().ByType.find(typeid(object));
  return found == Classes().ByType.end() ? nullptr : found->second;
}

void Class::DropUnused(Counted* object) {
  if (auto* made = dynamic_cast<Object*>(object)) return DestroyNow(made);
  // Nobody holds the new object yet, so taking hold of it and letting go frees it.
  object->Retain();
  object->Release();
}

void Class::Add(const char*& names, ptrdiff_t offset, const FieldType& type, std::vector<Field>& found) {
  detail::FieldName name = detail::NextFieldName(names);
  found.push_back({std::move(name.Name), offset, &type, name.MayBeUnset});
}

void Class::EnsureCollected() const {
  if (m_IsCollected) return;
  // Set before the sample is made: if making it asks for this class again, that returns at once
  // instead of recursing without end.
  m_IsCollected = true;
  Counted* sample = m_Make();
  m_Collect(*sample, m_Fields, m_Methods);
  DropUnused(sample);
}

const std::vector<Class::Field>& Class::Fields() const {
  EnsureCollected();
  return m_Fields;
}

const Class::Field* Class::FindField(std::string_view name) const {
  // The first of equal names wins here, while FindMethod takes the last.
  for (const Field& field : Fields())
    if (field.Name == name) return &field;
  return nullptr;
}

const Class::Method* Class::FindMethod(std::string_view name) const {
  EnsureCollected();
  // From the last, so that a class's own method hides that of its base.
  for (auto method = m_Methods.rbegin(); method != m_Methods.rend(); ++method)
    if (method->Name == name) return &*method;
  return nullptr;
}

bool Class::Call(Counted& object, std::string_view method, const MessageArgument& argument) const {
  const Method* found = FindMethod(method);
  // False means either that there is no such method or that its function answered false.
  return found && found->Function(object, argument);
}

}  // namespace engine
