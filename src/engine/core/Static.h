#pragma once

#include <atomic>
#include <mutex>

namespace engine {

// State of the whole process. It is made when first used, and between two tests made anew:
//   static Static<std::map<std::string, Service>> services;
//   services->clear();
class StaticBase {
 public:
  StaticBase(const StaticBase&) = delete;
  StaticBase& operator=(const StaticBase&) = delete;

  // Drops the present values, the last made first.
  static void ResetAll();

 protected:
  StaticBase() = default;
  virtual ~StaticBase();
  // Two threads may use a value for the first time at once. Making one may use others.
  static std::recursive_mutex& FirstUse();
  void RememberToReset();
  void Forget();

 private:
  virtual void Reset() = 0;
};

template <class T>
class Static final : public StaticBase {
 public:
  Static() = default;
  ~Static() override {
    Forget();
    Reset();
  }

  T* operator->() { return &**this; }
  T& operator*() {
    T* value = m_Value.load(std::memory_order_acquire);
    return value ? *value : Make();
  }

 private:
  T& Make() {
    std::lock_guard lock(FirstUse());
    if (!m_Value) {
      m_Value = new T();
      RememberToReset();
    }
    return *m_Value;
  }
  void Reset() override { delete m_Value.exchange(nullptr); }

  std::atomic<T*> m_Value = nullptr;
};

}  // namespace engine
