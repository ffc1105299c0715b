#pragma once

#include "engine/scene/Component.h"

namespace game {

// A light that follows the finger, and a spark where it taps.
class TouchEffects final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Trail, Spark;
  FIELDS(Component, Trail, Spark)

  void OnUpdate() override;

 private:
  engine::Vector3 PlaceOf(engine::Vector2 pixels) const;
  void ShowSpark(engine::Vector3 place);

  engine::Vector2 m_PressedAt{0};
};

}  // namespace game
