#pragma once

#include "engine/scene/Template.h"

namespace game {

// Copies of templates for a battle, which are used again instead of made anew: models, machines, abilities,
// projectiles. Outside of a battle they are plain copies.
//   engine::SceneObject* arrow = PoolHelper::Spawn(arrowTemplate, field);
//   PoolHelper::Despawn(arrow);
// A machine that comes back begins anew, with the variables that it had at first.
class PoolHelper {
 public:
  static engine::SceneObject* Spawn(const engine::SceneObject* original, engine::SceneObject* parent);
  template <class T>
  static T* Spawn(const T* original, engine::SceneObject* parent) {
    return Spawn(original->Host(), parent)->template Get<T>();
  }
  static void Despawn(engine::SceneObject* copy);
  static void Despawn(const engine::Component* copy) {
    if (copy) Despawn(copy->Host());
  }
  // Makes copies ahead.
  static void Preload(const engine::SceneObject* original, int count = 1);

  // All copies in use that have a component of the class.
  template <class T>
  static std::vector<T*> Spawned() {
    std::vector<T*> found;
    for (engine::SceneObject* copy : AllSpawned())
      if (T* component = copy->Find<T>()) found.push_back(component);
    return found;
  }

 private:
  static std::vector<engine::SceneObject*> AllSpawned();
};

}  // namespace game
