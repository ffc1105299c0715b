#include "foundation/EventManager.h"

#include "engine/core/Clock.h"
#include "engine/scene/World.h"

namespace game {

using detail::EventListener;

namespace {

engine::Ref<EventManager> instance;

bool HasEnded(const EventListener& listener) {
  return listener.Handler.IsTargetGone();
}

}  // namespace

EventManager* EventManager::Instance() {
  return instance;
}

void EventManager::OnCreate() {
  if (instance && instance != this) engine::DestroyNow(instance);
  instance = this;
  engine::World::KeepAcrossScenes(Host());
}

void EventManager::OnQuit() {
  ClearAll();
}

void EventManager::ClearAll() {
  if (!instance) return;
  instance->m_Listeners.clear();
  instance->m_Queue.clear();
  instance->m_ForcedQueue.clear();
}

bool EventManager::Add(std::type_index type, EventListener listener) {
  if (!instance) return false;
  auto& listeners = instance->m_Listeners[type];
  std::erase_if(listeners, HasEnded);
  auto isSame = [&](const EventListener& present) { return present.Handler == listener.Handler; };
  if (std::any_of(listeners.begin(), listeners.end(), isSame)) return false;
  auto isLower = [&](const EventListener& present) { return present.Priority < listener.Priority; };
  listeners.insert(std::find_if(listeners.begin(), listeners.end(), isLower), std::move(listener));
  return true;
}

bool EventManager::Remove(std::type_index type, const engine::CallbackBase& handler) {
  if (!instance) return false;
  auto isSame = [&](const EventListener& present) { return present.Handler == handler; };
  return std::erase_if(instance->m_Listeners[type], isSame) > 0;
}

bool EventManager::Exists(std::type_index type) {
  if (!instance) return false;
  const auto& listeners = instance->m_Listeners[type];
  return !std::all_of(listeners.begin(), listeners.end(), HasEnded);
}

void EventManager::Queue(std::type_index type, engine::Pin<engine::Counted> event, bool isForced) {
  if (!instance) return;
  (isForced ? instance->m_ForcedQueue : instance->m_Queue).push_back({type, std::move(event)});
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
  std::erase_if(found->second, HasEnded);
  // A copy: those who come or go meanwhile count from the next event on.
  for (const EventListener& listener : std::vector(found->second))
    if (listener.Call(listener.Handler, *event.Event) == TerminateProcessing) return;
}

bool EventManager::CallWithoutEvent(const engine::CallbackBase& handler, const engine::Counted&) {
  static_cast<const engine::Callback<>&>(handler)();
  return ContinueProcessing;
}

}  // namespace game
