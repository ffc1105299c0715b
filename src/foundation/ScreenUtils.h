#pragma once

#include "engine/core/Math.h"

namespace engine {
class Camera;
class SceneObject;
}  // namespace engine

namespace game {

// Where things of the battle scene are on the screen, and how much of the scene it shows. Without the camera
// of the battle scene, everything is 0.
class ScreenUtils {
 public:
  // On the object tagged "ParallaxCamera".
  static engine::Camera* ParallaxCamera();

  // In pixels, and the distance from the camera: as the battle's camera sees a position, or the one of the
  // user interface.
  static engine::Vector3 GetCharacterScreenPosition(engine::Vector3 position);
  static engine::Vector3 GetUIScreenPosition(engine::Vector3 position);

  // Moves a widget to where the world's camera shows a position.
  static void WorldToUIPosition(engine::SceneObject* target, engine::Vector3 worldPosition,
                                const engine::Camera& worldCamera, const engine::Camera& uiCamera);

  static float GetCenterX();
};

}  // namespace game
