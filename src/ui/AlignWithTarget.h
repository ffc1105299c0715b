#pragma once

#include "engine/scene/Component.h"

namespace game {

// Keeps its object on another one: on the middle of the target's collider or widget, or so many halves of its
// size beside it. It stays where it is when the target goes.
class AlignWithTarget : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Target;
  engine::Vector3 Offset{0};
  FIELDS(Component, MAYBE(Target), Offset)

  void OnLateUpdate() override;

 protected:
  virtual void MoveTo(engine::Vector3 worldPosition) = 0;
};

// The target is on the screen, too.
class AlignWithTargetUI final : public AlignWithTarget {
  void MoveTo(engine::Vector3 worldPosition) override;
};

// The target is in the world that the battle's camera shows.
class AlignWithTargetWorldObject final : public AlignWithTarget {
  void MoveTo(engine::Vector3 worldPosition) override;
};

}  // namespace game
