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
  if (instance) instance->Clear();
}

void EventManager::Clear() {
  m_Listeners.clear();
  m_Queue.clear();
  m_ForcedQueue.clear();
}

// --- Listeners ---

std::vector<EventManager::Entry>& EventManager::ListenersOf(std::type_index type) {
  auto& listeners = m_Listeners[type];
  std::erase_if(listeners, [](const Entry& entry) { return entry.Call.IsOwnerGone(); });
  return listeners;
}

bool EventManager::Add(const std::type_info& type, Listener listener, int priority) {
  if (!instance) return false;
  auto& listeners = instance->ListenersOf(type);
  for (const Entry& present : listeners)
    if (present.Call == listener) return false;
  auto isLower = [&](const Entry& present) { return present.Priority < priority; };
  listeners.insert(std::find_if(listeners.begin(), listeners.end(), isLower),
                   {std::move(listener), priority});
  return true;
}

bool EventManager::Remove(const std::type_info& type, const Listener& listener) {
  if (!instance) return false;
  return std::erase_if(instance->ListenersOf(type),
                       [&](const Entry& present) { return present.Call == listener; }) > 0;
}

bool EventManager::Exists(const std::type_info& type) {
  return instance && !instance->ListenersOf(type).empty();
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
  // A copy: those who come or go meanwhile count from the next event on.
  for (const auto& [call, priority] : std::vector(ListenersOf(event.Type))) {
    bool answer = ContinueProcessing;  // also of one that fails
    engine::Guarded([&] { answer = call(event.Event.get()); }, call.Owner());
    if (answer == TerminateProcessing) return;
  }
}

}  // namespace game
