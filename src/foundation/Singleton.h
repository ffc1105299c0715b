#pragma once

#include "engine/scene/World.h"

namespace game {

// Base of the managers, of which there is one each: `class ShopManager : public Singleton<ShopManager>`, then
// `ShopManager::Instance()`. The one created last counts; it does not end an earlier one. A manager with an
// OnCreate of its own calls `Singleton::OnCreate()` there.
template <class T>
class Singleton : public engine::Component {
 public:
  // None when there is none in the scene: then `->` throws NullReference.
  static const engine::Ref<T>& Instance() {
    if (!s_Instance) s_Instance = engine::World::Find<T>();
    return s_Instance;
  }

  void OnCreate() override { s_Instance = static_cast<T*>(this); }

 private:
  inline static engine::Ref<T> s_Instance;
};

}  // namespace game
