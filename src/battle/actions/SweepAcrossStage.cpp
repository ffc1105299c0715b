/*
 * Starts an object beyond one edge of the stage, moves it by frame time and destroys it past the
 * other; Init must come first, as it sets direction, start and end.
 */
#include "battle/actions/SweepAcrossStage.h"

#include "battle/sim/Stage.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"

namespace game {

REGISTER(SweepAcrossStage)

void SweepAcrossStage::Init(const Stage& stage, bool leftToRight) {
  constexpr float halfScreen = 9.6f, height = -1.8f;
  m_Direction = leftToRight ? 1.f : -1.f;
  float left = stage.LeftEdge - halfScreen, right = stage.RightEdge + halfScreen;
  float start = (leftToRight ? left : right) - m_Direction * StartUnitsOffEdge;
  m_End = (leftToRight ? right : left) + m_Direction * EndUnitsOffEdge;
  Host()->SetPosition({start, height, 0});
  UpdateLastTestPosition();
}

void SweepAcrossStage::UpdateLastTestPosition() {
  m_LastTestPosition = Host()->Position().x;
}

void SweepAcrossStage::OnUpdate() {
  Host()->Move({m_Direction * MoveSpeed * engine::Clock::FrameTime(), 0, 0});
  // The direction makes one test serve both ways: moving left, -20 against an end of -19 gives 1,
  // so it ends.
  if ((Host()->Position().x - m_End) * m_Direction >= 0) Cleanup();
}

void SweepAcrossStage::Cleanup() {
  Destroy(Host());
}

}  // namespace game
