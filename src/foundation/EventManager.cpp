#include "foundation/EventManager.h"

#include "engine/core/Clock.h"
#include "engine/scene/World.h"

namespace game {

namespace {
engine::Ref<EventManager> instance;
}

EventManager* EventManager::Instance() {
  return instance;
}

void EventManager::OnCreate() {
  if (instance != this) engine::DestroyNow(instance);
  instance = this;
  engine::World::KeepAcrossScenes(Host());
}

void EventManager::ClearAll() {
  if (!instance) return;
  instance->m_Listeners.clear();
  instance->m_Queue.clear();
  instance->m_ForcedQueue.clear();
}

// --- Listeners ---

bool EventManager::Listener::HasEnded() const {
  auto* object = dynamic_cast<const engine::Object*>(Owner.Get());
  return object && object->IsGone();
}

bool EventManager::Add(const std::type_info& type, void* target, const engine::Counted* owner,
                       CallFunction call, int priority) {
  if (!instance) return false;
  auto& listeners = instance->m_Listeners[type];
  std::erase_if(listeners, [](const Listener& present) { return present.HasEnded(); });
  for (const Listener& present : listeners)
    if (present.Is(target, call)) return false;
  auto isLower = [&](const Listener& present) { return present.Priority < priority; };
  listeners.insert(std::find_if(listeners.begin(), listeners.end(), isLower),
                   {target, owner, call, priority});
  return true;
}

bool EventManager::Remove(const std::type_info& type, void* target, CallFunction call) {
  if (!instance) return false;
  return std::erase_if(instance->m_Listeners[type],
                       [&](const Listener& present) { return present.Is(target, call); }) > 0;
}

bool EventManager::Exists(const std::type_info& type) {
  if (!instance) return false;
  const auto& listeners = instance->m_Listeners[type];
  return !std::all_of(listeners.begin(), listeners.end(),
                      [](const Listener& listener) { return listener.HasEnded(); });
}

// --- Events ---

void EventManager::Queue(const std::type_info& type, void* event, DeleteFunction deleteEvent) {
  WaitingEvent waiting{type, {event, deleteEvent}};
  if (instance) instance->m_Queue.push_back(std::move(waiting));
}

void EventManager::Force(const std::type_info& type, void* event, DeleteFunction deleteEvent) {
  WaitingEvent waiting{type, {event, deleteEvent}};
  if (instance) instance->m_ForcedQueue.push_back(std::move(waiting));
}

void EventManager::OnLateUpdate() {
  while (!m_ForcedQueue.empty()) DeliverNext(m_ForcedQueue);

  auto watch = engine::Stopwatch::StartNew();
  while (!m_Queue.empty()) {
    if (LimitQueueProcesing && static_cast<float>(watch.ElapsedMilliseconds()) > QueueProcessTimeMS) return;
    DeliverNext(m_Queue);
  }
}

void EventManager::DeliverNext(std::deque<WaitingEvent>& queue) {
  WaitingEvent event = std::move(queue.front());
  queue.pop_front();
  HandleEvent(event);
}

void EventManager::HandleEvent(const WaitingEvent& event) {
  auto found = m_Listeners.find(event.Type);
  if (found == m_Listeners.end()) return;
  // A copy: those who come or go meanwhile count from the next event on.
  for (const Listener& listener : std::vector(found->second))
    if (!listener.HasEnded() && listener.Call(listener.Target, event.Event.get()) == TerminateProcessing)
      return;
}

}  // namespace game
