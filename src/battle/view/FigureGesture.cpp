/*
 * Lays a one-shot animation over the figure through the Gesture slot of its SkeletonRenderer,
 * advances it in each late update, and empties the slot at its end.
 */
#include "battle/view/FigureGesture.h"

#include "engine/core/Clock.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

engine::SkeletonRenderer* FigureGesture::Picture() {
  if (!m_Picture) m_Picture = Get<engine::SkeletonRenderer>();
  return m_Picture;
}

void FigureGesture::Play(const char* animation) {
  Picture()->Gesture = {Picture()->Skeleton()->Data().FindAnimation(animation)};
}

void FigureGesture::Stop() {
  Picture()->Gesture = {};
}

void FigureGesture::OnLateUpdate() {
  auto& gesture = Picture()->Gesture;
  if (!gesture.Animation) return;
  constexpr float leadOver = 0.1f;
  gesture.Time += engine::Clock::FrameTime();
  float left = gesture.Animation->Duration - gesture.Time;
  // Full until the last 0.1 seconds, then falling: with 0.05 left the share is 0.5.
  gesture.Share = std::min(left / leadOver, 1.f);
  if (left <= 0) Stop();
}

}  // namespace game
