#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class SkeletonAnimation;
struct SkeletonAnimationData;
}  // namespace engine

namespace game {

// What is heard of a fighter or a tower: steps, blows, falls. It stands beside the SkeletonAnimation; the
// table "battle/sounds" says which sound belongs to which moment of its animations.
class FigureSounds final : public engine::Component {
 public:
  std::string Ground;  // under its steps: "planks", "snow", or else earth
  FIELDS(Component, Ground)

  // Its blow, or what it threw, reaches another one now, who sounds so. So much louder than usual.
  void Hit(FigureSounds& victim, const std::vector<std::string>& impact, float decibels = 0);

  void OnLateUpdate() override;

 private:
  struct Cue {
    float Time;
    std::string Sound;
    float Decibels;
  };
  // Of an animation that plays.
  struct Part {
    const engine::SkeletonAnimationData* Animation = nullptr;
    double Heard = -1;  // up to which moment
    std::vector<Cue> Cues;
  };
  void PlayUntil(double time, Part& part, const engine::SkeletonAnimationData& animation, bool loops);
  std::vector<Cue> CuesOf(const engine::SkeletonAnimationData& animation) const;
  bool SoundsNow() const;
  // Of what it threw. False when that lands without a sound.
  bool PlayLanding(FigureSounds& at, float decibels) const;
  void Play(const std::string& sound, float decibels);

  engine::Ref<engine::SkeletonAnimation> m_Animation;
  Part m_Action, m_Gesture;
  double m_LastSound = 0;  // in game time
};

}  // namespace game
