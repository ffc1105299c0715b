/*
 * Carries events from whoever raises them to the listeners of their type, with the static calls
 * all going to the one current bus. An event lands in the frame queues or the battle queues,
 * depending on where it is raised, and is forced or ordinary there. OnLateUpdate works off the
 * frame queues and the battle's OnStepped the battle ones, forced events first; both go through
 * DeliverNext and HandleEvent. A waiting event carries its own delete function, so clearing the
 * queues frees it.
 */
#include "foundation/EventManager.h"

#include "engine/core/Clock.h"
#include "engine/scene/Battle.h"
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
  engine::Battle::OnStepped() += engine::Bind<&EventManager::DeliverOfBattle>(this);
}

void EventManager::OnDestroy() {
  engine::Battle::OnStepped() -= engine::Bind<&EventManager::DeliverOfBattle>(this);
  Clear();
}

void EventManager::ClearAll() {
  if (instance) instance->Clear();
}

void EventManager::Clear() {
  m_Listeners.clear();
  m_OfFrames = {};
  m_OfBattle = {};
}

// --- Listeners ---

std::vector<EventManager::Entry>& EventManager::ListenersOf(std::type_index type) {
  // A type seen for the first time gets an empty list here, so callers need no check for a missing
  // one.
  auto& listeners = m_Listeners[type];
  std::erase_if(listeners, [](const Entry& entry) { return entry.Call.IsOwnerGone(); });
  return listeners;
}

bool EventManager::Add(const std::type_info& type, Listener listener, int priority) {
  if (!instance) return false;
  auto& listeners = instance->ListenersOf(type);
  // Priority isn't compared: adding the same listener again with another one answers false and
  // leaves it at its old place.
  for (const Entry& present : listeners)
    if (present.Call == listener) return false;
  // Equal priorities keep the order in which they were added: with 999, 0 and -999 present, a new
  // 0 goes between 0 and -999.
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
  // Takes ownership before looking for a bus, so that the event is deleted even when there is
  // none.
  WaitingEvent waiting{type, {event, deleteEvent}};
  if (instance) instance->PresentQueues().Ordinary.push_back(std::move(waiting));
}

void EventManager::Force(const std::type_info& type, void* event, DeleteFunction deleteEvent) {
  WaitingEvent waiting{type, {event, deleteEvent}};
  if (instance) instance->PresentQueues().Forced.push_back(std::move(waiting));
}

EventManager::Queues& EventManager::PresentQueues() {
  return engine::Battle::IsInside() ? m_OfBattle : m_OfFrames;
}

void EventManager::OnLateUpdate() {
  if (!engine::Battle::Current()) DeliverOfBattle();  // its last words
  while (!m_OfFrames.Forced.empty()) DeliverNext(m_OfFrames.Forced);

  // Starts after the forced events, so their time doesn't count against the limit.
  auto watch = engine::Stopwatch::StartNew();
  while (!m_OfFrames.Ordinary.empty()) {
    if (LimitQueueProcesing && static_cast<float>(watch.ElapsedMilliseconds()) > QueueProcessTimeMS) return;
    DeliverNext(m_OfFrames.Ordinary);
  }
}

// What listeners queue meanwhile waits for the next step.
void EventManager::DeliverOfBattle() {
  while (!m_OfBattle.Forced.empty()) DeliverNext(m_OfBattle.Forced);
  // The count is taken first, so that events queued by these listeners stay out of this round. The
  // queue may still run empty early, when a listener calls ClearAll.
  for (size_t left = m_OfBattle.Ordinary.size(); left > 0 && !m_OfBattle.Ordinary.empty(); --left)
    DeliverNext(m_OfBattle.Ordinary);
}

void EventManager::DeliverNext(std::deque<WaitingEvent>& queue) {
  // Taken off the queue before anyone hears it, because a listener may add to that queue or clear
  // it.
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
