#pragma once

#include "ui/GameStateManager.h"

namespace game {

// The merchant's stall.
class MerchantState final : public AbstractGameState {
 public:
  MerchantState() : AbstractGameState("merchant", "UI/Screen/MarketView", "UI/TopHud/MarketTopHud") {}
};

}  // namespace game
