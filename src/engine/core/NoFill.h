#pragma once

#include <memory>
#include <vector>

namespace engine {

// For large buffers that are written at once: a vector with this allocator doesn't fill new elements first.
template <class T>
struct NoFill : std::allocator<T> {
  template <class U>
  struct rebind {
    using other = NoFill<U>;
  };
  template <class U>
  void construct(U* place) noexcept {
    ::new (static_cast<void*>(place)) U;
  }
  template <class U, class... Args>
  void construct(U* place, Args&&... args) {
    std::construct_at(place, std::forward<Args>(args)...);
  }
};
using UnfilledBytes = std::vector<uint8_t, NoFill<uint8_t>>;

}  // namespace engine
