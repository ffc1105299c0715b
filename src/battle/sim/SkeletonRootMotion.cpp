/*
 * Moves a unit by the way its root bone travels in the animation. As the animation advances,
 * Measure adds that way to m_Delta; whenever the skeleton has been posed, its root is put back to
 * x 0; the late update spends m_Delta on the scene node. StartLocomotion picks the timeline to
 * measure, so it must follow OnEnable, which looks up the bone, and be called again when another
 * animation starts.
 */
#include "battle/sim/SkeletonRootMotion.h"

#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "engine/core/Class.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace game {

REGISTER(SkeletonRootMotion)

void SkeletonRootMotion::OnEnable() {
  auto* animation = Get<engine::SkeletonAnimation>();
  m_Root = animation->Skeleton()->FindBone("root");
  animation->OnPosed += engine::Bind<&SkeletonRootMotion::KeepPictureInPlace>(this);
}

void SkeletonRootMotion::OnDisable() {
  Get<engine::SkeletonAnimation>()->OnPosed -= engine::Bind<&SkeletonRootMotion::KeepPictureInPlace>(this);
  OnBlockedCallback.Clear();
  ClearLocomotion();
}

void SkeletonRootMotion::StartLocomotion() {
  ClearLocomotion();
  auto* animation = Get<engine::SkeletonAnimation>();
  const auto* track = animation->FindTrack(0);
  if (!track) return;
  m_Duration = track->Animation->Duration;
  // No measured time is negative, so the first Measure can't reuse the way of an earlier
  // animation.
  m_MeasuredUntil = {-1, 0};
  for (const engine::BoneTimeline& timeline : track->Animation->Bones)
    if (!m_Way && timeline.Bone == m_Root && timeline.Changes == engine::BoneTimeline::Kind::Translate)
      m_Way = &timeline;
  if (m_Way) animation->OnAdvanced += engine::Bind<&SkeletonRootMotion::Measure>(this);
}

void SkeletonRootMotion::ClearLocomotion() {
  // m_Way doubles as the sign that Measure is subscribed, so a second call does nothing.
  if (std::exchange(m_Way, nullptr))
    Get<engine::SkeletonAnimation>()->OnAdvanced -= engine::Bind<&SkeletonRootMotion::Measure>(this);
}

float SkeletonRootMotion::PictureSpeed() const {
  return m_Way && m_Duration > 0 ? Travelled(m_Duration) / m_Duration : 0;
}

// Since the animation began, all rounds together.
float SkeletonRootMotion::Travelled(double time) const {
  // With a round of 2 seconds in which x goes evenly from 0 to 3, time 5 gives 6 for two whole
  // rounds plus 1.5 at second 1, so 7.5.
  double rounds = m_Duration > 0 ? std::floor(time / m_Duration) : 0;
  float whole = m_Way->At(m_Duration).x - m_Way->At(0).x;
  return static_cast<float>(rounds) * whole + m_Way->At(static_cast<float>(time - rounds * m_Duration)).x;
}

void SkeletonRootMotion::Measure(engine::SkeletonAnimation* animation) {
  const auto* track = animation->FindTrack(0);
  if (!m_Way || !track) return;
  double from = std::max(0.0, track->PreviousTime);
  // Where this step starts at the end of the last one, its way is reused; after a jump in time it
  // is worked out afresh.
  float before = m_MeasuredUntil.first == from ? m_MeasuredUntil.second : Travelled(from);
  m_MeasuredUntil = {track->Time, Travelled(track->Time)};
  m_Delta += (m_MeasuredUntil.second - before) * Host()->LocalScale().x *
             (animation->IsMirrored() ? -1.f : 1.f) * (Unit ? Unit->AnimModifier.MoveXScaleMultiplier : 1);
}

void SkeletonRootMotion::KeepPictureInPlace(engine::SkeletonAnimation* animation) {
  if (m_Root >= 0) animation->Skeleton()->Pose(m_Root).Origin.x = 0;
}

bool SkeletonRootMotion::IsBlocked() const {
  return Unit && !IsPassingAllowed && StageManager::FindBattle() &&
         StageManager::Instance()->CheckUnitBlocked(Unit);
}

void SkeletonRootMotion::OnLateUpdate() {
  if (m_Delta == 0) return;
  // Taken out before the checks, so a way that isn't walked is lost and doesn't pile up into a
  // leap.
  float way = std::exchange(m_Delta, 0.f);
  if (Unit && StopMovingOnDeath && !Unit->IsAliveAndViewable()) return;
  if (IsBlocked()) {
    OnBlockedCallback();
  } else {
    engine::SceneObject* node = TransformNode ? TransformNode.Get() : Host();
    engine::Vector3 place = node->LocalPosition();
    node->SetLocalPosition(place + node->LocalRotation() * engine::Vector3(way, 0, 0));
  }
  IsPassingAllowed = true;
}

}  // namespace game
