/*
 * Stores values of four kinds under text keys and finds them again by key and kind. Setters return
 * the object, so calls can be chained; the finders return pointers into it, which last until that
 * key is set again or the object goes.
 */
#include "engine/net/ParameterObject.h"

namespace engine {

namespace {

template <class T>
const T* FindValue(const ParameterObject& object, std::string_view key) {
  // Null for a missing key and, through get_if, for a value of another kind.
  auto found = object.Values().find(key);
  return found == object.Values().end() ? nullptr : std::get_if<T>(&found->second);
}

}  // namespace

ParameterObject& ParameterObject::SetBool(std::string key, bool value) {
  m_Values.insert_or_assign(std::move(key), value);
  return *this;
}

ParameterObject& ParameterObject::SetText(std::string key, std::string value) {
  m_Values.insert_or_assign(std::move(key), std::move(value));
  return *this;
}

ParameterObject& ParameterObject::SetBytes(std::string key, std::string value) {
  // The wrapper is what tells bytes from text, as both are strings.
  m_Values.insert_or_assign(std::move(key), Bytes{std::move(value)});
  return *this;
}

ParameterObject& ParameterObject::SetObject(std::string key, ParameterObject value) {
  // Copies of the outer object share this one, which can't change since it is const.
  m_Values.insert_or_assign(std::move(key), std::make_shared<const ParameterObject>(std::move(value)));
  return *this;
}

const bool* ParameterObject::FindBool(std::string_view key) const {
  return FindValue<bool>(*this, key);
}

const std::string* ParameterObject::FindText(std::string_view key) const {
  return FindValue<std::string>(*this, key);
}

const std::string* ParameterObject::FindBytes(std::string_view key) const {
  auto* bytes = FindValue<Bytes>(*this, key);
  return bytes ? &bytes->Content : nullptr;
}

const ParameterObject* ParameterObject::FindObject(std::string_view key) const {
  auto* object = FindValue<std::shared_ptr<const ParameterObject>>(*this, key);
  return object ? object->get() : nullptr;
}

}  // namespace engine
