#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

// What screens and battle views do with the placement and the children of scene objects, beyond what
// SceneObject offers itself. The setters answer the object, so that they can be chained.
class TransformExtensions {
  using Object = engine::SceneObject;

 public:
  enum class When { Now, EndOfFrame };
  // They are no longer children when it returns, whenever they are destroyed.
  static void DestroyAllChildren(Object* object, When when = When::Now);

  static Object* SetLocalX(Object* object, float x) { return SetLocalPosition(object, 0, x); }
  static Object* SetLocalY(Object* object, float y) { return SetLocalPosition(object, 1, y); }
  static Object* SetLocalZ(Object* object, float z) { return SetLocalPosition(object, 2, z); }

 private:
  static Object* SetLocalPosition(Object* object, int axis, float value);
};

}  // namespace game
