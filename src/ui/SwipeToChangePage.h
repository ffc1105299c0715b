#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace game {

// Lets the player turn pages by a swipe over its object, which needs a collider. The page follows the finger;
// let go beyond a limit it is turned, and the next one comes in from the other side.
class SwipeToChangePage final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> ControlledObject;  // the page
  float MovementMultiplier = 1, SpringStrength = 10;
  float RightLimit = 120, LeftLimit = -120;  // of the finger's way
  FIELDS(Component, ControlledObject, MovementMultiplier, SpringStrength, RightLimit, LeftLimit)

  engine::Event<> OnSwipeRightRelease, OnSwipeLeftRelease;

  // How far the finger has come: 1 turns to the page before, -1 to the next one.
  float PartTurned() const;

  void OnPress(bool isPressed);
  void OnDrag(engine::Vector2 movement);
  METHODS(Component, OnPress, OnDrag)

  void OnStart() override { m_InitialObjPos = ControlledObject->LocalPosition(); }

 private:
  void MovePage(float way);

  engine::Vector3 m_InitialObjPos{0};
  float m_Way = 0;  // of the finger, to the right
};

}  // namespace game
