#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class SkeletonAnimation;
struct BoneTimeline;
}  // namespace engine

namespace game {

class UnitInstance;

// Units walk by their pictures: while the bone "root" travels along x in the animation, the unit goes that
// way and the picture stays on it. So no foot slides, however fast the animation plays.
class SkeletonRootMotion : public engine::Component {
 public:
  // What goes; its own object where none is set.
  engine::Ref<engine::SceneObject> TransformNode;
  FIELDS(Component, MAYBE(TransformNode))

  // Whose model it is. In a battle others may stand in its way.
  engine::Ref<UnitInstance> Unit;
  // It walks through everybody, for one step only.
  bool IsPassingAllowed = true;
  bool StopMovingOnDeath = true;
  // Told in each step in which somebody has stopped it.
  engine::Event<> OnBlockedCallback;

  // By the animation that plays now.
  void StartLocomotion();
  void ClearLocomotion();
  // What a figure of the usual size walks in a second at usual speed; 0 when it doesn't walk. A larger one
  // takes larger steps.
  float PictureSpeed() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::RootMotion; }

 private:
  void Measure(engine::SkeletonAnimation* animation);
  void KeepPictureInPlace(engine::SkeletonAnimation* animation);
  float Travelled(double time) const;
  bool IsBlocked() const;

  const engine::BoneTimeline* m_Way = nullptr;  // of the root, in the animation that it walks by
  float m_Duration = 0;
  int m_Root = -1;
  float m_Delta = 0;                                // to go in this step
  std::pair<double, float> m_MeasuredUntil{-1, 0};  // a time, and the way until then
};

}  // namespace game
