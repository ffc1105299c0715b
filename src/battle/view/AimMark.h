#pragma once

#include "engine/scene/SceneObject.h"

namespace game {

class CameraManipulator;

// Lies on the road where the trick of the player's tower will strike: below the most enemies, or where he has
// dragged it. On a road longer than the picture that is the picture's middle. Where a trick strikes from the
// tower's door, whatever he points at, it shows how far that reaches.
class AimMark final : public engine::Component {
 public:
  // Whether the player can aim.
  static bool IsAimed();
  // For one strike; then it looks for enemies again.
  static float TakeAim();

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  static float Aim(const CameraManipulator& camera);

  engine::Vector3 m_Size{1};  // of the ring
};

}  // namespace game
