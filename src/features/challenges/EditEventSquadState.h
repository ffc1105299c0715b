#pragma once

#include "ui/GameStateManager.h"

namespace game {

// The same for a daily event's battle.
class EditEventSquadState final : public AbstractGameState {
 public:
  EditEventSquadState()
      : AbstractGameState("edit_event_squad", "UI/Screen/EditDailyEventSquadView",
                          "UI/TopHud/EditEventSquadTopHud") {}
};

}  // namespace game
