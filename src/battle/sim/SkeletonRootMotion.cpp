#include "battle/sim/SkeletonRootMotion.h"

#include "engine/core/Class.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"

namespace game {

REGISTER(SkeletonRootMotion)

namespace {

// How far the root has travelled since the animation began, all rounds together.
float Travelled(const engine::SkeletonAnimationData& animation, int root, double time) {
  for (const engine::BoneTimeline& timeline : animation.Bones) {
    if (timeline.Bone != root || timeline.Changes != engine::BoneTimeline::Kind::Translate) continue;
    double length = animation.Duration, rounds = length > 0 ? std::floor(time / length) : 0;
    float whole = timeline.At(animation.Duration).x - timeline.At(0).x;
    return static_cast<float>(rounds) * whole + timeline.At(static_cast<float>(time - rounds * length)).x;
  }
  return 0;
}

}  // namespace

void SkeletonRootMotion::OnEnable() {
  auto* animation = Get<engine::SkeletonAnimation>();
  animation->OnAdvanced += engine::Bind<&SkeletonRootMotion::Measure>(this);
  animation->OnPosed += engine::Bind<&SkeletonRootMotion::KeepPictureInPlace>(this);
}

void SkeletonRootMotion::OnDisable() {
  auto* animation = Get<engine::SkeletonAnimation>();
  animation->OnAdvanced -= engine::Bind<&SkeletonRootMotion::Measure>(this);
  animation->OnPosed -= engine::Bind<&SkeletonRootMotion::KeepPictureInPlace>(this);
}

void SkeletonRootMotion::Measure(engine::SkeletonAnimation* animation) {
  const auto* track = animation->FindTrack(0);
  if (!m_IsWalking || !track) return;
  const engine::Skeleton& skeleton = *animation->Skeleton();
  int root = skeleton.FindBone("root");
  float way = Travelled(*track->Animation, root, track->Time) -
              Travelled(*track->Animation, root, std::max(0.0, track->PreviousTime));
  m_Way += way * Host()->LocalScale().x * glm::sign(skeleton.ScaleX);
}

void SkeletonRootMotion::KeepPictureInPlace(engine::SkeletonAnimation* animation) {
  int root = animation->Skeleton()->FindBone("root");
  if (root >= 0) animation->Skeleton()->Pose(root).Origin.x = 0;
}

void SkeletonRootMotion::OnLateUpdate() {
  if (m_Way == 0) return;
  engine::SceneObject* node = TransformNode ? TransformNode.Get() : Host();
  node->MoveAlongOwnAxes({std::exchange(m_Way, 0), 0, 0});
}

}  // namespace game
