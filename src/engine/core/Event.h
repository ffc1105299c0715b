#pragma once

#include <vector>

#include "engine/core/Callback.h"

namespace engine {

namespace detail {

// The handlers of an event, shared by the calls in progress: a change makes a new list when one is running.
class HandlerList {
 public:
  HandlerList() = default;
  HandlerList(const HandlerList& other) = default;
  HandlerList& operator=(const HandlerList& other) = default;

  // Those whose owners are gone don't count.
  bool IsEmpty() const;
  void AddInFront(CallbackBase handler);
  void AddBehind(CallbackBase handler);
  void RemoveLast(const CallbackBase& handler);
  void Clear() { m_Shared = nullptr; }

  struct Block : Counted {
    std::vector<CallbackBase> Handlers;
  };
  Pin<Block> Snapshot() const { return m_Shared; }

 private:
  std::vector<CallbackBase>& Own();
  void MakeRoom();
  Pin<Block> m_Shared;
};

template <class... Args>
struct EventSignature {
  using Type = void(Args...);
};
template <class R, class... Args>
struct EventSignature<R(Args...)> {
  using Type = R(Args...);
};

}  // namespace detail

template <class Signature>
class EventOf;

// An ordered list of handlers, called with one call. A call goes to the handlers present when it began,
// whatever they add or remove meanwhile; of results, the last one counts. A handler goes with its owner.
template <class R, class... Args>
class EventOf<R(Args...)> {
 public:
  using Handler = Callback<R(Args...)>;

  EventOf() = default;
  EventOf(Handler handler) { Set(std::move(handler)); }

  // Replaces all handlers.
  void Set(Handler handler) {
    Clear();
    *this += std::move(handler);
  }
  void Add(Handler handler) { *this += std::move(handler); }
  void AddInFront(Handler handler) {
    if (handler) m_Handlers.AddInFront(std::move(handler));
  }
  // Takes away the last handler that is equal; an absent one does nothing.
  void Remove(const Handler& handler) { m_Handlers.RemoveLast(handler); }
  void Clear() { m_Handlers.Clear(); }

  EventOf& operator+=(Handler handler) {
    if (handler) m_Handlers.AddBehind(std::move(handler));
    return *this;
  }
  EventOf& operator-=(const Handler& handler) {
    Remove(handler);
    return *this;
  }

  explicit operator bool() const { return !m_Handlers.IsEmpty(); }

  // The present handlers, for callers that guard or filter each call:
  //   for (const auto& handler : OnClose.Handlers()) Guarded([&] { handler(); });
  class Range {
   public:
    struct Iterator {
      const CallbackBase* At;
      Handler operator*() const { return Handler(*At); }
      Iterator& operator++() {
        ++At;
        return *this;
      }
      bool operator!=(const Iterator& other) const { return At != other.At; }
    };
    Iterator begin() const { return {m_Snapshot ? m_Snapshot->Handlers.data() : nullptr}; }
    Iterator end() const { return {m_Snapshot ? begin().At + m_Snapshot->Handlers.size() : nullptr}; }

   private:
    friend class EventOf;
    explicit Range(Pin<detail::HandlerList::Block> snapshot) : m_Snapshot(std::move(snapshot)) {}
    Pin<detail::HandlerList::Block> m_Snapshot;
  };
  Range Handlers() const { return Range(m_Handlers.Snapshot()); }

  R operator()(Args... args) const {
    if constexpr (std::is_void_v<R>) {
      for (const Handler& handler : Handlers()) handler(args...);
    } else {
      R result{};
      for (const Handler& handler : Handlers())
        if (!handler.IsOwnerGone()) result = handler(args...);
      return result;
    }
  }

 private:
  detail::HandlerList m_Handlers;
};

// `Event<>`, `Event<bool>`, or with a result `Event<bool(Vector3)>`.
template <class... Args>
class Event : public EventOf<typename detail::EventSignature<Args...>::Type> {
 public:
  using Base = EventOf<typename detail::EventSignature<Args...>::Type>;
  using Base::Base;
};

}  // namespace engine
