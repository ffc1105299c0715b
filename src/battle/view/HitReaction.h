#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class SkeletonRenderer;
}

namespace game {

// The weight of a blow, on the figure that strikes and on the one that is struck: both stand for a moment,
// the victim trembles, slides back and comes to its place again. It is only drawn: the unit stands where it
// stood.
class HitReaction final : public engine::Component {
 public:
  void Strike(float hold);
  // So far to the right, in world units.
  void Recoil(float hold, float way);

  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  engine::SkeletonRenderer* Picture();

  engine::Ref<engine::SkeletonRenderer> m_Picture;
  bool m_IsContact = false;  // in this frame
  float m_HoldLeft = 0;
  float m_Hold = 0, m_Way = 0;
  float m_Time = -1;  // since the blow; below 0 nothing happens
};

}  // namespace game
