/*
 * Ends objects in two steps: the state in the shared handle changes first, so that references read
 * none, and then the object gives up the pin it took on itself in the constructor. End does both
 * at once, or queues the object until EndPending.
 */
#include "engine/core/Object.h"

namespace engine {

namespace {

struct Pending {
  std::mutex Lock;
  std::vector<Pin<Object>> Objects;
};

// Never freed: objects end until the very end of the program.
Pending& Ending() {
  static auto* pending = new Pending;
  return *pending;
}

}  // namespace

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
  if (when == When::Now) return MarkGone();
  MarkEnding();
  std::lock_guard lock(Ending().Lock);
  Ending().Objects.emplace_back(this);
}

void Object::EndPending() {
  std::vector<Pin<Object>> ending;
  {
    // Swapped out first, since a destructor run by MarkGone may call Destroy, which takes this
    // lock again.
    std::lock_guard lock(Ending().Lock);
    ending.swap(Ending().Objects);
  }
  for (const auto& object : ending) object->MarkGone();
}

void Object::MarkGone() {
  // A second Release would take away a pin that belongs to someone else.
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
