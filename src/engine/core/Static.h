#pragma once

#include <memory>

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
  void RememberToReset();
  void Forget();

 private:
  virtual void Reset() = 0;
};

template <class T>
class Static final : public StaticBase {
 public:
  Static() = default;
  ~Static() override { Forget(); }

  T* operator->() { return &**this; }
  T& operator*() {
    if (!m_Value) {
      m_Value = std::make_unique<T>();
      RememberToReset();
    }
    return *m_Value;
  }

 private:
  void Reset() override { m_Value.reset(); }
  std::unique_ptr<T> m_Value;
};

}  // namespace engine
