#pragma once

#include "battle/sim/Stage.h"
#include "engine/scene/Component.h"

namespace game {

// Lets its object slide on and on through a range around its place.
class DriftTransform : public engine::Component {
 public:
  engine::Vector2 DriftSpeed{1, 0};        // units a second
  float DriftRange = 20, DriftStart = 10;  // so much of the range lies behind its place
  game::DriftWrapMode DriftWrapMode = game::DriftWrapMode::Wrap;
  FIELDS(Component, DriftSpeed, DriftRange, DriftStart, DriftWrapMode)

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  engine::Vector2 m_Original{0};
  float m_Distance = 0;
};

}  // namespace game
