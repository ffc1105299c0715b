#pragma once

#include <type_traits>
#include <utility>

namespace engine {

// A function that is called only during the call that it is passed to. It may capture anything by reference.
template <class Signature>
class FunctionRef;

template <class R, class... Args>
class FunctionRef<R(Args...)> {
 public:
  template <class F>
  requires(!std::is_same_v<std::remove_cvref_t<F>, FunctionRef> && std::is_invocable_r_v<R, F&, Args...>)
      FunctionRef(F&& function)
      : m_Function(const_cast<void*>(static_cast<const void*>(&function))),
        m_Invoke([](void* held, Args... args) -> R {
          return (*static_cast<std::remove_reference_t<F>*>(held))(std::forward<Args>(args)...);
        }) {}

  R operator()(Args... args) const { return m_Invoke(m_Function, std::forward<Args>(args)...); }

 private:
  void* m_Function;
  R (*m_Invoke)(void*, Args...);
};

}  // namespace engine
