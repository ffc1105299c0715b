#pragma once

#include <deque>
#include <memory>
#include <typeindex>
#include <vector>

#include "engine/scene/Component.h"

namespace game {

// The channel between managers, screens and battle objects. An event is any struct:
//   struct MusicVolumeChangeEvent { float MusicVolume; };
//   EventManager::QueueEvent(MusicVolumeChangeEvent{0.5f});
// A listener is a method that takes the event, or nothing:
//   void Jukebox::OnVolume(const MusicVolumeChangeEvent& event);
//   EventManager::AddListener<&Jukebox::OnVolume>(this);
//   EventManager::AddListener<GamePausedEvent, &Jukebox::Pause>(this);
// Events are delivered in the late pass of each frame, those of a battle at the end of their step. A
// component stops listening by itself when it ends. While there is no bus, nothing happens.
class EventManager final : public engine::Component {
 public:
  // Any number may be passed; higher ones hear an event first.
  enum Priority : int { LAST = -9999, LOW = -999, DEFAULT = 0, HIGH = 999, FIRST = 9999 };

  // A listener may answer a bool: whether those after it don't hear the event.
  static constexpr bool ContinueProcessing = false;
  static constexpr bool TerminateProcessing = true;

  // Whether and how long queued events may take in one frame. At least one is delivered. A battle knows no
  // such limit, as it must not depend on how fast the machine is.
  bool LimitQueueProcesing = true;
  float QueueProcessTimeMS = 3;

  static EventManager* Instance();

  // False when this method of the same object listens already.
  template <auto Method, class T>
  static bool AddListener(T* object, int priority = DEFAULT) {
    using Handler = HandlerOf<decltype(Method)>;
    return Add(typeid(typename Handler::Event), MakeListener<Handler, Method>(object), priority);
  }
  template <class E, auto Method, class T>
  static bool AddListener(T* object, int priority = DEFAULT) {
    return Add(typeid(E), MakeListener<HandlerOf<decltype(Method)>, Method>(object), priority);
  }
  // False when it didn't listen.
  template <auto Method, class T>
  static bool RemoveListener(T* object) {
    using Handler = HandlerOf<decltype(Method)>;
    return Remove(typeid(typename Handler::Event), MakeListener<Handler, Method>(object));
  }
  template <class E, auto Method, class T>
  static bool RemoveListener(T* object) {
    return Remove(typeid(E), MakeListener<HandlerOf<decltype(Method)>, Method>(object));
  }
  template <class E>
  static bool ExistListener() {
    return Exists(typeid(E));
  }

  template <class E>
  static void QueueEvent(const E& event) {
    Queue(typeid(E), new E(event), &Delete<E>);
  }
  // Comes before all queued events, whatever time it takes.
  template <class E>
  static void ForceEvent(const E& event) {
    Force(typeid(E), new E(event), &Delete<E>);
  }

  // Forgets all listeners and waiting events.
  static void ClearAll();

  void OnCreate() override;
  void OnLateUpdate() override;
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::EventBus; }
  void OnQuit() override { Clear(); }
  void OnDestroy() override;

 private:
  // These templates are kept small: there are hundreds of events, and a listener compiles in 2 ms this way.
  using Listener = engine::Callback<bool(const void* event)>;
  template <class Method>
  struct HandlerOf;
  template <class R, class C, class E>
  struct HandlerOf<R (C::*)(const E&)> {
    using Class = C;
    using Event = E;
    template <auto Method>
    static bool Call(void* target, const void* event) {
      if constexpr (std::is_same_v<R, bool>)
        return (static_cast<C*>(target)->*Method)(*static_cast<const E*>(event));
      else
        (static_cast<C*>(target)->*Method)(*static_cast<const E*>(event));
      return ContinueProcessing;
    }
  };
  template <class C>
  struct HandlerOf<void (C::*)()> {
    using Class = C;
    template <auto Method>
    static bool Call(void* target, const void*) {
      (static_cast<C*>(target)->*Method)();
      return ContinueProcessing;
    }
  };
  template <class Handler, auto Method, class T>
  static Listener MakeListener(T* object) {
    return Listener::Of(static_cast<typename Handler::Class*>(object), Listener::OwnerOf(object),
                        &Handler::template Call<Method>);
  }

  using DeleteFunction = void (*)(void* event);
  template <class E>
  static void Delete(void* event) {
    delete static_cast<E*>(event);
  }

  static bool Add(const std::type_info& type, Listener listener, int priority);
  static bool Remove(const std::type_info& type, const Listener& listener);
  static bool Exists(const std::type_info& type);
  static void Queue(const std::type_info& type, void* event, DeleteFunction deleteEvent);
  static void Force(const std::type_info& type, void* event, DeleteFunction deleteEvent);

  struct Entry {
    Listener Call;
    int Priority;
  };
  struct WaitingEvent {
    std::type_index Type;
    std::unique_ptr<void, DeleteFunction> Event;
  };
  struct Queues {
    std::deque<WaitingEvent> Forced, Ordinary;
  };

  void Clear();
  // Forgets those that have ended.
  std::vector<Entry>& ListenersOf(std::type_index type);
  // Those of the battle, for what runs inside it.
  Queues& PresentQueues();
  void DeliverOfBattle();
  void DeliverNext(std::deque<WaitingEvent>& queue);
  void HandleEvent(const WaitingEvent& event);

  std::unordered_map<std::type_index, std::vector<Entry>> m_Listeners;
  Queues m_OfFrames, m_OfBattle;
};

}  // namespace game
