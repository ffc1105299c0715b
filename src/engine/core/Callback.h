#pragma once

#include <concepts>
#include <string>
#include <type_traits>

#include "engine/core/Object.h"

namespace engine {

// Stands where a lambda that holds values only names its owner: {Nobody, [text] { … }}
inline constexpr struct NobodyType {
} Nobody;

// The part of a callback that does not depend on its signature.
class CallbackBase {
 public:
  CallbackBase() = default;
  CallbackBase(const CallbackBase& other);
  CallbackBase(CallbackBase&& other) noexcept;
  CallbackBase& operator=(const CallbackBase& other);
  CallbackBase& operator=(CallbackBase&& other) noexcept;
  ~CallbackBase();

  explicit operator bool() const { return m_Invoke != nullptr; }

  // Same object and same function, even if bound twice. A lambda equals its copies only.
  bool operator==(const CallbackBase& other) const {
    return m_Target == other.m_Target && m_Invoke == other.m_Invoke && m_Owner.IsSameAs(other.m_Owner);
  }

  // For log lines: "OnClose", "game::TipDialog", "Tip(Clone) (game::TipDialog)".
  std::string FunctionName() const;
  std::string ClassName() const;
  std::string TargetText() const;

  // Destroy was called for its owner. Until the end of that frame the callback still runs.
  bool IsOwnerDestroyed() const { return m_Owner.IsSet() && !m_Owner.Get(); }
  // Nothing will happen any more when it is called.
  bool IsOwnerGone() const { return m_Owner.IsSet() && !m_Owner.Reach(); }

  // The object that it goes with; none for a plain function, and once that is gone.
  const Object* Owner() const { return m_Owner.Reach(); }

  // A target as an owner, if it can be one.
  static const Counted* OwnerOf(const Counted* target) { return target; }
  static const Counted* OwnerOf(const void*) { return nullptr; }

 protected:
  using Function = void (*)();

  void SetMethod(const void* target, const Counted* owner, Function invoke, const char* signature);
  // Answers the place for the lambda, which `end` ends.
  void* SetLambda(const Counted* owner, size_t size, Function invoke, void (*end)(void* lambda));
  // For one that can be copied as bytes.
  void SetLambda(const Counted* owner, const void* lambda, size_t size, Function invoke);
  [[noreturn]] static void ThrowEmpty();

  const void* m_Target = nullptr;  // the object of a method, or the lambda
  Ref<const Object> m_Owner;
  Pin<const Counted> m_Memory;  // the lambda, or a target that no object stands for
  Function m_Invoke = nullptr;
  const char* m_Signature = nullptr;  // of a method

 private:
  void SetOwner(const Counted* owner);
};

// Something to call later: a method, a plain function, or a lambda that names its owner.
//   button->OnClick += Bind<&TipDialog::Close>(this);
//   button->OnClick += {this, [this, item] { Buy(item); }};
// A callback keeps no scene object, not even its memory. When the owner is gone, a call does nothing, and its
// result is the default value. A lambda that holds values only says so with Nobody; one that captures nothing
// or small numbers needs neither. A plain counted object does stay as long as a callback belongs to it.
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
    if constexpr (std::is_pointer_v<F>) {
      if (!function) return;
      SetMethod(reinterpret_cast<const void*>(function), nullptr, reinterpret_cast<Function>(&InvokePlain<F>),
                nullptr);
    } else {
      static_assert(
          alignof(F) < alignof(void*),
          "This lambda captures more than numbers. Name its owner, with which it goes: {this, [this] "
          "{ … }}, or {Nobody, [=] { … }} where it holds values only.");
      Set(nullptr, function);
    }
  }
  // An owner that is none leaves the callback empty.
  template <class F>
  Callback(const Counted* owner, F function) {
    if (owner) Set(owner, function);
  }
  template <class F>
  Callback(NobodyType, F function) {
    Set(nullptr, function);
  }

  R operator()(Args... args) const {
    if (!m_Invoke) ThrowEmpty();
    if (IsOwnerGone()) return R();
    Pin<const Counted> memory = m_Memory;  // this callback may be dropped while it runs
    return reinterpret_cast<R (*)(void*, Args...)>(m_Invoke)(const_cast<void*>(m_Target),
                                                             std::forward<Args>(args)...);
  }

  // What Bind makes: a function that is called with the target in front.
  static Callback Of(const void* target, const Counted* owner, R (*invoke)(void* target, Args...),
                     const char* signature = nullptr) {
    Callback callback;
    callback.SetMethod(target, owner, reinterpret_cast<Function>(invoke), signature);
    return callback;
  }

 private:
  template <class>
  friend class EventOf;  // keeps its handlers without their signature, and gives it back
  explicit Callback(const CallbackBase& kept) : CallbackBase(kept) {}

  // Hundreds of lambdas come by here: what is compiled for each is kept small.
  template <class F>
  void Set(const Counted* owner, F& function) {
    auto invoke = reinterpret_cast<Function>(&Invoke<F>);
    if constexpr (__is_trivially_copyable(F))
      SetLambda(owner, &function, sizeof(F), invoke);
    else
      new (SetLambda(owner, sizeof(F), invoke, &End<F>)) F(std::move(function));
  }
  template <class F>
  static R Invoke(void* function, Args... args) {
    return (*static_cast<F*>(function))(std::forward<Args>(args)...);
  }
  template <class F>
  static R InvokePlain(void* function, Args... args) {
    return reinterpret_cast<F>(function)(std::forward<Args>(args)...);
  }
  template <class F>
  static void End(void* function) {
    static_cast<F*>(function)->~F();
  }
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

}  // namespace detail

// A method of an object as a callback, which belongs to the object.
template <auto Method, class T>
auto Bind(T* target) {
  using Traits = detail::MethodTraits<decltype(Method)>;
  return Callback<typename Traits::Signature>::Of(static_cast<typename Traits::Class*>(target),
                                                  CallbackBase::OwnerOf(target),
                                                  &Traits::template Invoke<Method>, __PRETTY_FUNCTION__);
}

}  // namespace engine
