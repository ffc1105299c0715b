#pragma once

#include "engine/scene/Component.h"

namespace engine {
class SkeletonAnimation;
}

namespace game {

// Units walk by their pictures: while the bone "root" travels along x in the animation, the unit goes that
// way and the picture stays on it. So no foot slides, however fast the animation plays.
class SkeletonRootMotion : public engine::Component {
 public:
  // What goes; its own object where none is set.
  engine::Ref<engine::SceneObject> TransformNode;
  FIELDS(Component, MAYBE(TransformNode))

  void StartLocomotion() { m_IsWalking = true; }
  void ClearLocomotion() { m_IsWalking = false; }

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;
  engine::LatePass LateUpdatePass() const override { return engine::LatePass::RootMotion; }

 private:
  void Measure(engine::SkeletonAnimation* animation);
  void KeepPictureInPlace(engine::SkeletonAnimation* animation);

  bool m_IsWalking = false;
  float m_Way = 0;  // to go in this frame
};

}  // namespace game
