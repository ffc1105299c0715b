#pragma once

#include "engine/scene/Component.h"

namespace game {

// Moves its object with the battle's camera: 0 stands in the world, 1 on the screen. So what is far moves
// little.
class ParallaxLayer : public engine::Component {
 public:
  float MoveScaleX = 0.2f;
  FIELDS(Component, MoveScaleX)

  void OnStart() override { m_Original = Host()->LocalPosition(); }
  void OnLateUpdate() override;

 private:
  engine::Vector3 m_Original;
};

}  // namespace game
