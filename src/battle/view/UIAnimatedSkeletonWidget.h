#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {
class SkeletonAnimation;
}

namespace game {

// A figure on a screen. It stands there, and now and then does something: its animations whose names begin
// with "Idle" and "Fidget" take turns.
class UIAnimatedSkeletonWidget final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> SkeletonTemplate;
  float MinIdleTime = 1, MaxIdleTime = 2;  // seconds
  FIELDS(Component, MAYBE(SkeletonTemplate), MinIdleTime, MaxIdleTime)

  // One that is there already, in place of a template's.
  void Show(engine::SceneObject* figure);
  // Once, before it goes on as usual. False for a figure that can't.
  bool Play(const std::string& animation);

  void OnStart() override;
  void OnUpdate() override;
  void OnLateUpdate() override;

 private:
  enum class Mode { None, Idle, Fidget };
  void Begin(Mode mode);
  void Fade();

  engine::Ref<engine::SkeletonAnimation> m_Animation;
  std::vector<std::string> m_IdleAnims, m_FidgetAnims;
  Mode m_Mode = Mode::None;
  double m_NextAnimationAt = 0;  // in real time
};

}  // namespace game
