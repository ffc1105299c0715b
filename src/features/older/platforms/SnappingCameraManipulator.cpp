/*
 * Moves the camera sideways, either with the finger or by itself towards a snap place. OnUpdate
 * asks Drag first; when the finger lifts, Drag calls SnapTo, which stores start, end and duration
 * for the following updates to run through. MaxIndex has to be set before SnapTo, which clamps to
 * it, and must not be negative.
 */
#include "features/older/platforms/SnappingCameraManipulator.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Input.h"
#include "engine/draw/Screen.h"
#include "ui/DialogManager.h"

namespace game {

int SnappingCameraManipulator::GetClosestSnapIndex(float x) const {
  int closest = 0;
  for (int i = 1; i <= MaxIndex; ++i)
    if (std::abs(SnapPositionX(i) - x) < std::abs(SnapPositionX(closest) - x)) closest = i;
  return closest;
}

int SnappingCameraManipulator::GetClosestIndex() const {
  if (!m_IsSnapping) return GetClosestSnapIndex(X());
  // On a way from place 0 to place 3 the camera passes 1 and 2, but only 0 and then 3 are
  // reported.
  return GetClosestSnapIndex(std::abs(X() - m_StartX) < std::abs(X() - m_EndX) ? m_StartX : m_EndX);
}

void SnappingCameraManipulator::SnapTo(int index) {
  constexpr float shortest = 0.05f;
  m_SnappedIndex = std::clamp(index, 0, MaxIndex);
  m_StartX = X();
  m_EndX = SnapPositionX(m_SnappedIndex);
  // The lower limit keeps OnUpdate from dividing by zero when the camera is already there.
  m_SnapSeconds = std::max(shortest, SnapSpeedCurve.Evaluate(std::abs(m_EndX - m_StartX)));
  m_SnapStart = engine::Clock::RealTime();
  m_IsSnapping = !DialogManager::CurrentDialog();
  if (!m_IsSnapping) MoveTo(m_EndX);
}

void SnappingCameraManipulator::OnUpdate() {
  if (DialogManager::CurrentDialog() || Drag() || !m_IsSnapping) return;
  const auto part = static_cast<float>((engine::Clock::RealTime() - m_SnapStart) / m_SnapSeconds);
  m_IsSnapping = part < 1;
  MoveTo(m_IsSnapping ? std::lerp(m_StartX, m_EndX, SnapEaseCurve.Evaluate(part)) : m_EndX);
}

bool SnappingCameraManipulator::Drag() {
  constexpr float secondsOfSwing = 0.11f;
  const std::vector<engine::Touch>& touches = engine::Input::Touches();
  if (touches.empty() || touches.front().IsOver()) {
    // At x = 5 with 50 units a second the swing adds 5.5; 10.5 is past the middle at 9.6, so place
    // 1 wins over place 0.
    if (std::exchange(m_IsDragging, false)) SnapTo(GetClosestSnapIndex(X() + m_Velocity * secondsOfSwing));
    return false;
  }
  const float x = touches.front().Position.x;
  const auto screenWidth = static_cast<float>(engine::Screen::Width());
  if (touches.front().Phase == engine::TouchPhase::Began) m_LastX = x;
  // A tap moves a little too.
  if (!m_IsDragging && std::abs(x - m_LastX) < screenWidth / 64) return false;
  m_IsDragging = true;
  m_IsSnapping = false;
  const auto* camera = Get<engine::Camera>();
  // OrthographicSize is half the height of the view: size 5.4 at 16:9 is 19.2 units wide, or 0.01
  // a pixel on 1920 pixels.
  const float unitsPerPixel = 2 * camera->OrthographicSize * camera->Aspect() / screenWidth;
  // Old minus new: a finger going right moves the camera left, so the world follows the finger.
  const float way = (std::exchange(m_LastX, x) - x) * unitsPerPixel * DragMomentum;
  m_Velocity = way / std::max(engine::Clock::RealFrameTime(), 0.001f);
  MoveTo(std::clamp(X() + way, SnapMinX, SnapPositionX(MaxIndex)));
  return true;
}

void SnappingCameraManipulator::MoveTo(float x) {
  const engine::Vector3 place = Host()->LocalPosition();
  Host()->SetLocalPosition({x, place.y, place.z});
}

REGISTER(SnappingCameraManipulator)

}  // namespace game
