#include "ui/SwipeToChangePage.h"

#include "engine/core/Class.h"
#include "engine/core/Numbers.h"
#include "engine/tween/SpringPosition.h"

namespace game {

float SwipeToChangePage::PartTurned() const {
  return engine::Clamp(m_Way / (m_Way > 0 ? RightLimit : -LeftLimit), -1, 1);
}

void SwipeToChangePage::OnDrag(engine::Vector2 movement) {
  m_Way += movement.x;
  const engine::Vector3 shift(m_Way * MovementMultiplier, 0, 0);
  ControlledObject->SetLocalPosition(m_InitialObjPos + shift);
}

void SwipeToChangePage::OnPress(bool isPressed) {
  const float way = std::exchange(m_Way, 0.f);
  if (isPressed || way == 0) return;
  const bool isTurned = way > RightLimit || way < LeftLimit;
  if (isTurned) {
    way > 0 ? OnSwipeRightRelease() : OnSwipeLeftRelease();
    const engine::Vector3 otherSide(-way * MovementMultiplier, 0, 0);
    ControlledObject->SetLocalPosition(m_InitialObjPos + otherSide);
  }
  engine::SpringPosition::Begin(ControlledObject, m_InitialObjPos, SpringStrength);
}

REGISTER(SwipeToChangePage)

}  // namespace game
