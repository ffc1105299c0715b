#pragma once

#include "startup/GameStateManager.h"

namespace game {

// Where the player puts his squad together.
class EditSquadState final : public AbstractGameState {
 public:
  EditSquadState() : AbstractGameState("edit_squad", "EditSquadView", "UI/TopHud/EditSquadTopHud") {}
};

}  // namespace game
