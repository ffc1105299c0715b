#pragma once

#include <vector>

namespace game {

// Lists that keep their memory, for work that fills large ones again and again. Main thread only.
template <class T>
class ListPool {
 public:
  // Empty; with room for so many elements if there is such a one.
  static std::vector<T> GetList(int capacity) {
    std::vector<T> list;
    if (s_Pool.empty()) {
      list.reserve(capacity);
      return list;
    }
    auto fitting = std::find_if(s_Pool.begin(), s_Pool.end() - 1, [capacity](const std::vector<T>& pooled) {
      return pooled.capacity() >= static_cast<size_t>(capacity);
    });
    list = std::move(*fitting);
    s_Pool.erase(fitting);
    return list;
  }

  static void ReturnList(std::vector<T> list) {
    list.clear();
    auto larger = std::find_if(s_Pool.begin(), s_Pool.end(), [&list](const std::vector<T>& pooled) {
      return pooled.capacity() >= list.capacity();
    });
    s_Pool.insert(larger, std::move(list));
  }

  static void Initialize(int listCapacity, int poolSize) {
    while (static_cast<int>(s_Pool.size()) < poolSize) s_Pool.emplace_back().reserve(listCapacity);
  }

 private:
  inline static std::vector<std::vector<T>> s_Pool;  // by capacity
};

}  // namespace game
