#pragma once

#include <concepts>
#include <string>
#include <type_traits>

#include "engine/core/Object.h"

namespace engine {

// For a lambda that holds values only, and so needs no owner: {Nobody, [text] { Write(text); }}
struct NoOwner {};
inline constexpr NoOwner Nobody;

namespace detail {

// What a lambda has captured, shared by the copies of its callback.
class Captures final : public Counted {
 public:
  using DestroyFunction = void (*)(void* function);
  static Captures* New(size_t size, DestroyFunction destroy);
  void* Function() { return this + 1; }
  static void operator delete(void* memory) { ::operator delete(memory); }

 private:
  explicit Captures(DestroyFunction destroy) : m_Destroy(destroy) {}
  ~Captures() override {
    if (m_Destroy) m_Destroy(Function());
  }
  DestroyFunction m_Destroy;
};

}  // namespace detail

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

  // Whether its owner has ended, so that a call does nothing.
  bool IsOwnerGone() const { return m_Owner.IsGone(); }

 protected:
  using Function = void (*)();

  CallbackBase() = default;
  [[noreturn]] static void ThrowEmpty();

  const void* m_Target = nullptr;
  Function m_Invoke = nullptr;
  const char* m_Signature = nullptr;
  Ref<const Object> m_Owner;
  Pin<const Counted> m_Captures;
};

// Something to call later: `Bind<&TipDialog::OnClose>(this)`, a plain function, or a lambda with its owner:
//   Close->OnClick += {this, [this] { Destroy(Host()); }};
// It keeps nobody's memory: once the owner has ended, a call does nothing and answers a default value. A
// lambda that captures nothing or only numbers needs no owner.
template <class Signature = void()>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> : public CallbackBase {
  template <class F>
  static constexpr bool IsCallable =
      !std::derived_from<std::remove_cvref_t<F>, CallbackBase> && std::is_invocable_r_v<R, F&, Args...>;

 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  template <class F>
  requires(IsCallable<F>) Callback(F function) {
    if constexpr (std::is_pointer_v<F>) {
      if (!function) return;
      SetMethod(reinterpret_cast<const void*>(function), nullptr, reinterpret_cast<Function>(&InvokePlain<F>),
                nullptr);
    } else {
      static_assert(
          std::is_empty_v<F> || alignof(F) < alignof(void*),
          "This lambda captures more than numbers. Name its owner, who must live for it to be called: "
          "{this, [this] { ... }}. If it holds values only: {Nobody, [text] { ... }}.");
      Hold(std::move(function));
    }
  }
  template <class F>
  requires(IsCallable<F>) Callback(const Object* owner, F function) {
    m_Owner = owner;
    Hold(std::move(function));
  }
  template <class F>
  requires(IsCallable<F>) Callback(NoOwner, F function) { Hold(std::move(function)); }

  R operator()(Args... args) const {
    if (!m_Invoke) ThrowEmpty();
    if (IsOwnerGone()) return R();
    // The function may drop this callback while it runs.
    Pin<const Counted> captures = m_Captures;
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
  template <auto Method, class T>
  friend auto Bind(T* target);

  // There are thousands of lambdas: what is compiled for each is kept small.
  template <class F>
  void Hold(F&& function) {
    detail::Captures::DestroyFunction destroy = nullptr;
    if constexpr (!std::is_trivially_destructible_v<F>)
      destroy = [](void* held) { static_cast<F*>(held)->~F(); };
    auto* captures = detail::Captures::New(sizeof(F), destroy);
    m_Captures = Pin<const Counted>(captures);
    m_Target = new (captures->Function()) F(std::move(function));
    m_Invoke = reinterpret_cast<Function>(+[](void* target, Args... args) -> R {
      return (*static_cast<F*>(target))(std::forward<Args>(args)...);
    });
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

// A method of an object as a callback. Once the object has ended, a call does nothing.
template <auto Method, class T>
auto Bind(T* target) {
  using Traits = detail::MethodTraits<decltype(Method)>;
  Callback<typename Traits::Signature> callback;
  callback.m_Target = static_cast<typename Traits::Class*>(target);
  callback.m_Invoke = reinterpret_cast<void (*)()>(&Traits::template Invoke<Method>);
  callback.m_Signature = __PRETTY_FUNCTION__;
  if constexpr (std::is_base_of_v<Object, T>)
    callback.m_Owner = target;
  else if constexpr (std::is_base_of_v<Counted, T>)
    callback.m_Captures = Pin<const Counted>(target);
  return callback;
}

}  // namespace engine
