#pragma once

#include <vector>

#include "engine/core/Callback.h"

namespace game {

// Objects that are used again, by pointer or reference: ObjectPool<engine::Ref<engine::SceneObject>>. For
// copies of templates that come and go by the dozen there is engine::ObjectPool.
template <class T>
class ObjectPool {
 public:
  using CreateFunc = engine::Callback<T()>;
  using ResetAction = engine::Callback<void(const T& object)>;

  // Starts anew with so many objects.
  void Init(int poolSize, CreateFunc createFunc, ResetAction resetAction = {}) {
    m_CreateFunc = std::move(createFunc);
    m_ResetAction = std::move(resetAction);
    Clear();
    while (Count() < poolSize) m_Stored.push_back(m_CreateFunc());
  }

  // The one stored last, reset, or a new one.
  T GetObject() {
    while (!m_Stored.empty()) {
      T object = std::move(m_Stored.back());
      m_Stored.pop_back();
      if (!object) continue;  // it was destroyed
      if (m_ResetAction) m_ResetAction(object);
      return object;
    }
    return m_CreateFunc();
  }
  // Resets it.
  void Store(T object) {
    if (!object) return;
    if (m_ResetAction) m_ResetAction(object);
    m_Stored.push_back(std::move(object));
  }

  // The objects themselves stay.
  void Clear() { m_Stored.clear(); }
  int Count() const { return static_cast<int>(m_Stored.size()); }
  // The last stored one comes first.
  auto begin() const { return m_Stored.rbegin(); }
  auto end() const { return m_Stored.rend(); }

 private:
  std::vector<T> m_Stored;
  CreateFunc m_CreateFunc;
  ResetAction m_ResetAction;
};

}  // namespace game
