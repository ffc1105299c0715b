#pragma once

#include "engine/core/Curve.h"
#include "engine/scene/Component.h"

namespace game {

// Stands on a camera that looks at one of several places side by side. The player drags it, and it comes to
// rest at the place where his swing ends.
class SnappingCameraManipulator final : public engine::Component {
 public:
  int MaxIndex = 0;         // of the last place
  float SnapMinX = 0;       // of the first one
  float SnapDeltaX = 19.2;  // from each to the next
  float DragMomentum = 1;
  engine::Curve SnapSpeedCurve;  // seconds for a way
  engine::Curve SnapEaseCurve;   // from 0 to 1
  FIELDS(Component, MaxIndex, SnapMinX, SnapDeltaX, DragMomentum, SnapSpeedCurve, SnapEaseCurve)

  // Behind a dialog it is there at once.
  void SnapTo(int index);
  void Scroll(bool left) { SnapTo(m_SnappedIndex + (left ? -1 : 1)); }
  bool CanScroll(bool left) const { return left ? m_SnappedIndex > 0 : m_SnappedIndex < MaxIndex; }
  // Where it is; on its way, the nearer end.
  int GetClosestIndex() const;
  // Between two places, the left one.
  int GetClosestSnapIndex(float x) const;

  void OnUpdate() override;

 private:
  float SnapPositionX(int index) const { return SnapMinX + SnapDeltaX * static_cast<float>(index); }
  float X() const { return Host()->LocalPosition().x; }
  void MoveTo(float x);
  // Whether the player holds it.
  bool Drag();

  int m_SnappedIndex = 0;
  bool m_IsSnapping = false, m_IsDragging = false;
  double m_SnapStart = 0;
  float m_StartX = 0, m_EndX = 0, m_SnapSeconds = 0;
  float m_LastX = 0;     // of the finger, in pixels
  float m_Velocity = 0;  // units a second
};

}  // namespace game
