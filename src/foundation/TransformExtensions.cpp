/*
 * Detaches and destroys the children of a scene object, and changes one coordinate of a local
 * position.
 */
#include "foundation/TransformExtensions.h"

namespace game {

using engine::Ref;
using engine::SceneObject;

void TransformExtensions::DestroyAllChildren(SceneObject* object, When when) {
  // The hooks of one child may end another.
  std::vector<Ref<SceneObject>> children(object->Children().begin(), object->Children().end());
  for (const Ref<SceneObject>& child : children) {
    if (!child) continue;
    // Detaching changes the parent's own list, another reason to loop over a copy. It also takes
    // the child away at once when its destruction waits for the end of the frame.
    child->SetParent(nullptr);
    when == When::Now ? engine::DestroyNow(child) : engine::Destroy(child);
  }
}

SceneObject* TransformExtensions::SetLocalPosition(SceneObject* object, int axis, float value) {
  engine::Vector3 position = object->LocalPosition();
  position[axis] = value;
  object->SetLocalPosition(position);
  return object;
}

}  // namespace game
