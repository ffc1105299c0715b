#include "engine/core/Object.h"

namespace engine {

Object::Object() : m_Handle(new detail::Handle) {
  static std::atomic<int> lastId = 0;
  m_Id = ++lastId;
  m_Handle->Retain();
  Retain();
}

Object::~Object() {
  m_Handle->ObjectState = detail::Handle::State::Gone;
  m_Handle->Release();
}

std::string Object::LogName() const {
  return Name() + " (" + ReadableTypeName(typeid(*this).name()) + ")";
}

void Object::End(When) {
  MarkGone();
}

void Object::MarkGone() {
  if (IsGone()) return;
  m_Handle->ObjectState = detail::Handle::State::Gone;
  Release();
}

void Destroy(Object* object) {
  if (object && !object->IsDestroyed()) object->End(Object::When::EndOfFrame);
}

void DestroyNow(Object* object) {
  if (object && !object->IsGone()) object->End(Object::When::Now);
}

}  // namespace engine
