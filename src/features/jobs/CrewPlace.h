#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

namespace game {

class BaseItemCell;

// A place in the crew of a job, and who has it.
class CrewPlace final : public engine::Component {
 public:
  // One of the player's cards; 0 when the place is free.
  void SetData(int64_t card, const engine::Callback<>& onClick = {});

  engine::Ref<BaseItemCell> Card;
  FIELDS(Component, Card)
};

}  // namespace game
