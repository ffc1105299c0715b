#pragma once

#include <deque>
#include <typeindex>
#include <vector>

#include "engine/scene/Component.h"

namespace game {

namespace detail {

// An event in a queue, or one that is being delivered.
template <class E>
struct HeldEvent final : engine::Counted {
  explicit HeldEvent(E event) : Event(std::move(event)) {}
  E Event;
};

// A listener together with what knows its signature.
struct EventListener {
  using CallFunction = bool (*)(const engine::CallbackBase& handler, const engine::Counted& event);

  engine::CallbackBase Handler;
  CallFunction Call;
  int Priority;
};

}  // namespace detail

// The channel between managers, screens and battle objects. An event is any struct:
//   struct MusicVolumeChangeEvent { float MusicVolume; };
//   EventManager::QueueEvent(MusicVolumeChangeEvent{0.5f});
// A listener is a method that takes it, or takes nothing:
//   EventManager::AddListener(Bind<&Jukebox::OnMusicVolume>(this));  // void OnMusicVolume(const
//   MusicVolumeChangeEvent&) EventManager::AddListener<UpdateHudEvent>(Bind<&EnergyHud::Refresh>(this));
// Events are delivered in the late pass of each frame. A listener whose object has ended is forgotten.
// While there is no bus, nothing happens.
class EventManager final : public engine::Component {
 public:
  // Any number may be passed; higher ones hear an event first.
  enum Priority : int { LAST = -9999, LOW = -999, DEFAULT = 0, HIGH = 999, FIRST = 9999 };

  // What a listener with a result answers: whether those after it don't hear the event.
  static constexpr bool ContinueProcessing = false;
  static constexpr bool TerminateProcessing = true;

  // Whether and how long queued events may take in one frame. At least one is delivered.
  bool LimitQueueProcesing = true;
  float QueueProcessTimeMS = 3;

  static EventManager* Instance();

  // False when the same method of the same object listens already.
  template <class E>
  static bool AddListener(engine::Callback<void(const E&)> handler, int priority = DEFAULT) {
    return Add(typeid(E), {std::move(handler), &CallWithEvent<E, void>, priority});
  }
  template <class E>
  static bool AddListener(engine::Callback<bool(const E&)> handler, int priority = DEFAULT) {
    return Add(typeid(E), {std::move(handler), &CallWithEvent<E, bool>, priority});
  }
  template <class E>
  static bool AddListener(engine::Callback<> handler, int priority = DEFAULT) {
    return Add(typeid(E), {std::move(handler), &CallWithoutEvent, priority});
  }

  // False when it didn't listen.
  template <class E, class R>
  static bool RemoveListener(const engine::Callback<R(const E&)>& handler) {
    return Remove(typeid(E), handler);
  }
  template <class E>
  static bool RemoveListener(const engine::Callback<>& handler) {
    return Remove(typeid(E), handler);
  }
  template <class E>
  static bool ExistListener() {
    return Exists(typeid(E));
  }

  template <class E>
  static void QueueEvent(E event) {
    Queue(typeid(E), new detail::HeldEvent<E>(std::move(event)), false);
  }
  // Comes before all queued events, whatever time it takes.
  template <class E>
  static void ForceEvent(E event) {
    Queue(typeid(E), new detail::HeldEvent<E>(std::move(event)), true);
  }

  // Forgets all listeners and waiting events.
  static void ClearAll();

  void OnCreate() override;
  void OnLateUpdate() override;
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::EventBus; }
  void OnQuit() override;

 private:
  struct WaitingEvent {
    std::type_index Type;
    engine::Pin<engine::Counted> Event;
  };

  template <class E, class R>
  static bool CallWithEvent(const engine::CallbackBase& handler, const engine::Counted& event) {
    const auto& call = static_cast<const engine::Callback<R(const E&)>&>(handler);
    const E& held = static_cast<const detail::HeldEvent<E>&>(event).Event;
    if constexpr (std::is_void_v<R>)
      return call(held), ContinueProcessing;
    else
      return call(held);
  }
  static bool CallWithoutEvent(const engine::CallbackBase& handler, const engine::Counted& event);

  static bool Add(std::type_index type, detail::EventListener listener);
  static bool Remove(std::type_index type, const engine::CallbackBase& handler);
  static bool Exists(std::type_index type);
  static void Queue(std::type_index type, engine::Pin<engine::Counted> event, bool isForced);

  void HandleEvent(const WaitingEvent& event);
  void DeliverNext(std::deque<WaitingEvent>& queue);

  std::unordered_map<std::type_index, std::vector<detail::EventListener>> m_Listeners;
  std::deque<WaitingEvent> m_Queue, m_ForcedQueue;
};

}  // namespace game
