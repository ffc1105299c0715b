#pragma once

#include <vector>

#include "engine/scene/SceneObject.h"

namespace game {

// Searches and routines beyond what SceneObject and Component offer themselves.
class SceneObjectExtensions {
 public:
  // On the object itself or the nearest one above it, also when it is off.
  template <class T>
  static T* GetComponentInParentIncludingInactive(const engine::SceneObject* object) {
    for (; object; object = object->Parent())
      if (T* found = object->Find<T>()) return found;
    return nullptr;
  }

  // The first one of each direct child.
  template <class T>
  static std::vector<T*> GetComponentsInDirectChildren(
      const engine::SceneObject* object, engine::Include include = engine::Include::ActiveOnly) {
    std::vector<T*> found;
    for (const engine::SceneObject* child : object->Children()) {
      if (include == engine::Include::ActiveOnly && !child->IsActiveSelf()) continue;
      if (T* component = child->Find<T>()) found.push_back(component);
    }
    return found;
  }

  // One after the other, over as many frames as they need.
  static engine::RoutineHandle StartStepRoutines(engine::Component* behaviour,
                                                 std::vector<engine::Routine> routines);
  // All at once, without their waits.
  static void StartStepRoutineInstant(const std::vector<engine::Routine>& routines);
};

}  // namespace game
