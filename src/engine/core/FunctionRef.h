#pragma once

#include <concepts>
#include <memory>
#include <type_traits>

namespace engine {

// A function that is only called during the call it is passed to. It may capture what it likes, by reference
// too, and costs nothing to pass.
template <class Signature>
class FunctionRef;

template <class R, class... Args>
class FunctionRef<R(Args...)> {
 public:
  template <class F>
  requires(!std::same_as<std::remove_cvref_t<F>, FunctionRef> && std::is_invocable_r_v<R, F&, Args...>)
      FunctionRef(F&& function)
      : m_Function(const_cast<void*>(static_cast<const void*>(std::addressof(function)))),
        m_Invoke([](void* called, Args... args) -> R {
          return (*static_cast<std::remove_reference_t<F>*>(called))(std::forward<Args>(args)...);
        }) {}

  R operator()(Args... args) const { return m_Invoke(m_Function, std::forward<Args>(args)...); }

 private:
  void* m_Function;
  R (*m_Invoke)(void*, Args...);
};

}  // namespace engine
