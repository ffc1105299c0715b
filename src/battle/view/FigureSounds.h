#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class SkeletonAnimation;
}

namespace game {

// What is heard of a fighter or a tower: steps, blows, falls. It stands beside the SkeletonAnimation; the
// table "battle/sounds" says which sound belongs to which moment of its animations.
class FigureSounds final : public engine::Component {
 public:
  std::string Ground;  // under its steps: "planks", "snow", or else earth
  FIELDS(Component, Ground)

  // Its blow, or what it threw, reaches another one now. So much louder than usual.
  void Hit(FigureSounds& victim, float decibels = 0);
  // What is heard when it strikes ("Lands") or is struck ("Struck"): it tells of fire and wood. "" is
  // nothing.
  std::string SoundOf(const std::string& when) const;

  void OnLateUpdate() override;

 private:
  struct Cue {
    float Time;
    std::string Sound;
    float Decibels;
  };
  void ReadCues();
  void PlayUntil(double time);
  bool SoundsNow() const;
  // Of a moment outside its animations. False when there is none.
  bool PlayAll(const std::string& when, FigureSounds& at, float decibels = 0) const;
  void Play(const std::string& sound, float decibels);

  engine::Ref<engine::SkeletonAnimation> m_Animation;
  int m_Track = 0;      // the number of the one that plays
  double m_Heard = -1;  // up to which moment of it
  std::vector<Cue> m_Cues;
  double m_LastSound = 0;  // in game time
};

}  // namespace game
