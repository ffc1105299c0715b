#include "engine/core/Object.h"

namespace engine {

namespace {

struct {
  std::mutex Lock;
  std::vector<Pin<const Object>> Objects;
  bool AreKept = false;
} ended;

}  // namespace

void KeepEndedObjects(bool keep) {
  ended.AreKept = keep;
  if (!keep) FreeEndedObjects();
}

void FreeEndedObjects() {
  // Freeing an object may end others.
  while (true) {
    std::vector<Pin<const Object>> objects;
    {
      std::lock_guard lock(ended.Lock);
      objects.swap(ended.Objects);
    }
    if (objects.empty()) return;
  }
}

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

void Object::End(When when) {
  MarkGone(when == When::Unload ? Memory::GoesNow : Memory::StaysInThisFrame);
}

void Object::MarkGone(Memory memory) {
  if (IsGone()) return;
  m_Handle->ObjectState = detail::Handle::State::Gone;
  if (ended.AreKept && memory == Memory::StaysInThisFrame) {
    std::lock_guard lock(ended.Lock);
    ended.Objects.emplace_back(this);
  }
  Release();
}

void Destroy(Object* object) {
  if (object && !object->IsDestroyed()) object->End(Object::When::EndOfFrame);
}

void DestroyNow(Object* object) {
  if (object && !object->IsGone()) object->End(Object::When::Now);
}

void Unload(Object* object) {
  if (object && !object->IsGone()) object->End(Object::When::Unload);
}

}  // namespace engine
