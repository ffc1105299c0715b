#pragma once

#include "ui/GameStateManager.h"

namespace game {

// Where units train while the player is away.
class SquadTrainingState final : public AbstractGameState {
 public:
  SquadTrainingState()
      : AbstractGameState("train_squad", "UI/Screen/SquadTrainingView", "UI/TopHud/SquadTrainingTopHud") {}
};

}  // namespace game
