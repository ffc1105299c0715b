/*
 * Converts scene positions to screen positions, or to the place of a widget, through the cameras
 * involved. The camera of the battle scene is looked up by its tag and then kept in a reference
 * that the methods share.
 */
#include "foundation/ScreenUtils.h"

#include "engine/draw/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/UICamera.h"

namespace game {

using engine::Camera;
using engine::SceneObject;
using engine::Vector3;

namespace {

engine::Ref<Camera> parallaxCamera;

}  // namespace

Camera* ScreenUtils::ParallaxCamera() {
  // As long as none is found, each call searches again.
  if (!parallaxCamera) {
    SceneObject* object = engine::World::FindTagged("ParallaxCamera");
    parallaxCamera = object ? object->Find<Camera>() : nullptr;
  }
  return parallaxCamera;
}

Vector3 ScreenUtils::GetCharacterScreenPosition(Vector3 position) {
  Camera* camera = ParallaxCamera();
  return camera ? camera->WorldToScreen(position) : Vector3(0);
}

Vector3 ScreenUtils::GetUIScreenPosition(Vector3 position) {
  const engine::ui::UICamera* camera = engine::ui::UICamera::Main();
  return camera ? camera->Camera()->WorldToScreen(position) : Vector3(0);
}

void ScreenUtils::WorldToUIPosition(SceneObject* target, Vector3 worldPosition, const Camera& worldCamera,
                                    const Camera& uiCamera) {
  // Viewport positions are relative to the view, so they carry over between cameras that show
  // different areas.
  target->SetPosition(uiCamera.ViewportToWorld(worldCamera.WorldToViewport(worldPosition)));
  Vector3 local = target->LocalPosition();
  // The converted position also has a depth from the world camera; a local z of 0 puts the widget
  // back into the plane of its parent.
  target->SetLocalPosition({local.x, local.y, 0});
}

float ScreenUtils::GetCenterX() {
  Camera* camera = ParallaxCamera();
  return camera ? camera->Host()->Position().x : 0;
}

}  // namespace game
