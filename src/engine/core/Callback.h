#pragma once

#include <concepts>
#include <string>
#include <type_traits>

#include "engine/core/Object.h"

namespace engine {

// The part of a callback that does not depend on its signature.
class CallbackBase {
 public:
  explicit operator bool() const { return m_Invoke != nullptr; }

  // Same object and same function, even if bound twice. A lambda equals its copies only.
  bool operator==(const CallbackBase& other) const {
    return m_Target == other.m_Target && m_Invoke == other.m_Invoke;
  }

  // For log lines: "OnClose", "game::TipDialog", "Tip(Clone) (game::TipDialog)".
  std::string FunctionName() const;
  std::string ClassName() const;
  std::string TargetText() const;

  // The object that the function belongs to, or none.
  Object* TargetObject() const;
  // Whether the target has been destroyed. The callback runs in either case.
  bool IsTargetDestroyed() const;
  // Whether its hooks have run, too, so that nothing should call it any more.
  bool IsTargetGone() const;

 protected:
  using Function = void (*)();

  CallbackBase() = default;
  CallbackBase(const void* target, const Counted* owner, Function invoke, const char* signature)
      : m_Target(target), m_Owner(owner), m_Invoke(invoke), m_Signature(signature) {}

  [[noreturn]] static void ThrowEmpty();

  const void* m_Target = nullptr;
  Pin<const Counted> m_Owner;
  Function m_Invoke = nullptr;
  const char* m_Signature = nullptr;
};

// Something to call later: `Bind<&TipDialog::OnClose>(this)`, a lambda or a plain function.
template <class Signature = void()>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> : public CallbackBase {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class F>
  requires(!std::derived_from<F, CallbackBase> && std::is_invocable_r_v<R, F&, Args...>)
      Callback(F function) {
    struct Holder : Counted {
      explicit Holder(F f) : Function(std::move(f)) {}
      F Function;
    };
    if constexpr (std::is_pointer_v<F>) {
      if (!function) return;
      m_Target = reinterpret_cast<const void*>(function);
      m_Invoke = reinterpret_cast<Function>(+[](void* target, Args... args) -> R {
        return reinterpret_cast<F>(target)(std::forward<Args>(args)...);
      });
    } else {
      auto* holder = new Holder(std::move(function));
      m_Owner = Pin<const Counted>(holder);
      m_Target = &holder->Function;
      m_Invoke = reinterpret_cast<Function>(+[](void* target, Args... args) -> R {
        return (*static_cast<F*>(target))(std::forward<Args>(args)...);
      });
    }
    m_Signature = __PRETTY_FUNCTION__;
  }

  R operator()(Args... args) const {
    if (!m_Invoke) ThrowEmpty();
    // The target may drop this callback, or end itself, while it runs.
    Pin<const Counted> owner = m_Owner;
    return reinterpret_cast<R (*)(void*, Args...)>(m_Invoke)(const_cast<void*>(m_Target),
                                                             std::forward<Args>(args)...);
  }

 private:
  template <auto Method, class T>
  friend auto Bind(T* target);
  using CallbackBase::CallbackBase;
};

namespace detail {

template <class Method>
struct MethodTraits;
template <class R, class C, class... Args>
struct MethodTraits<R (C::*)(Args...)> {
  using Class = C;
  using Signature = R(Args...);
  template <auto Method>
  static R Invoke(void* target, Args... args) {
    return (static_cast<C*>(target)->*Method)(std::forward<Args>(args)...);
  }
};
template <class R, class C, class... Args>
struct MethodTraits<R (C::*)(Args...) const> : MethodTraits<R (C::*)(Args...)> {};

template <class T>
const Counted* OwnerOf(T* target) {
  if constexpr (std::is_base_of_v<Counted, T>)
    return target;
  else
    return nullptr;
}

}  // namespace detail

// A method of an object as a callback. It keeps the object's memory, not its life.
template <auto Method, class T>
auto Bind(T* target) {
  using Traits = detail::MethodTraits<decltype(Method)>;
  return Callback<typename Traits::Signature>(
      static_cast<typename Traits::Class*>(target), detail::OwnerOf(target),
      reinterpret_cast<void (*)()>(&Traits::template Invoke<Method>), __PRETTY_FUNCTION__);
}

}  // namespace engine
