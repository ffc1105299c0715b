#pragma once

#include "ui/GameStateManager.h"

namespace game {

// Where the player invites friends.
class GetSocialState final : public AbstractGameState {
 public:
  GetSocialState()
      : AbstractGameState("get_social", "UI/Screen/GetSocialView", "UI/TopHud/GetSocialTopHud") {}
};

}  // namespace game
