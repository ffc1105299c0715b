#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

class CameraManipulator;

// Lies on the road where the trick of the player's tower will strike: below the most enemies, or where he has
// dragged it. On a road longer than the picture that is the picture's middle.
class AimMark final : public engine::Component {
 public:
  // For one strike; then it looks for enemies again.
  static float TakeAim();

  void OnLateUpdate() override;

 private:
  static float Aim(const CameraManipulator& camera);
};

}  // namespace game
