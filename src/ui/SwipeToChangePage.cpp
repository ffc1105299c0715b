/*
 * Moves the page along with the finger, and on release compares the finger's whole way with the
 * limits to see whether a page is turned. Either way a spring then brings the page to the place
 * that OnStart noted.
 */
#include "ui/SwipeToChangePage.h"

#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/tween/SpringPosition.h"

namespace game {

float SwipeToChangePage::PartTurned() const {
  // The divisor is positive on both sides, so the sign stays: -60 with a limit of -120 gives -0.5.
  return engine::Clamp(m_Way / (m_Way > 0 ? RightLimit : -LeftLimit), -1, 1);
}

void SwipeToChangePage::OnDrag(engine::Vector2 movement) {
  m_Way += movement.x;
  MovePage(movement.x * MovementMultiplier);
}

void SwipeToChangePage::MovePage(float way) {
  ControlledObject->SetLocalPosition(ControlledObject->LocalPosition() + engine::Vector3(way, 0, 0));
}

void SwipeToChangePage::OnPress(bool isPressed) {
  // Cleared on press and on release, so each swipe counts from 0.
  const float way = std::exchange(m_Way, 0.f);
  if (isPressed) {
    // The page may still be on its way back from the last swipe.
    if (auto* spring = ControlledObject->Find<engine::SpringPosition>()) spring->SetEnabled(false);
    return;
  }
  if (way > RightLimit || way < LeftLimit) {
    way > 0 ? OnSwipeRightRelease() : OnSwipeLeftRelease();
    // Mirrors the page about its resting place: from 150 right of it to 150 left, whence it
    // springs in.
    MovePage(2 * (m_InitialObjPos.x - ControlledObject->LocalPosition().x));
  }
  engine::SpringPosition::Begin(ControlledObject, m_InitialObjPos, SpringStrength);
}

REGISTER(SwipeToChangePage)

}  // namespace game
