/*
 * Finds the cameras that take touches, by going through the scene anew at each call.
 */
#include "engine/ui/UICamera.h"

#include "engine/core/Class.h"
#include "engine/scene/World.h"

namespace engine::ui {

REGISTER(UICamera)

UICamera* UICamera::Main() {
  for (UICamera* camera : World::FindAll<UICamera>())
    if (camera->IsOn()) return camera;
  return nullptr;
}

// Null if no camera that is on draws the layer; callers must test for it.
UICamera* UICamera::ForLayer(int layer) {
  for (UICamera* camera : AllFromFront())
    if (camera->Camera()->CullingMask >> layer & 1) return camera;
  return nullptr;
}

std::vector<UICamera*> UICamera::AllFromFront() {
  std::vector<UICamera*> found;
  for (engine::Camera* camera : Camera::All())
    if (auto* touchable = camera->Find<UICamera>(); touchable && touchable->IsOn())
      found.push_back(touchable);
  // Cameras come in drawing order, so the last one is in front.
  std::reverse(found.begin(), found.end());
  return found;
}

}  // namespace engine::ui
