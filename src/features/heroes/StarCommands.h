#pragma once

#include "hero.names.h"
#include "net/Command.h"

namespace game {

// Gives a card another star. Its helpers leave for good, and bring back the gold that they learned with.
extern const Command<HeroSyntheticRequest, HeroSyntheticResponse> HeroUpgradeStarCommand;
// Gives several cards a star at once.
extern const Command<HeroAutoSyntheticRequest, HeroAutoSyntheticResponse> OneKeyUpgradeStarCommand;
// Makes somebody better of a card and its helpers.
extern const Command<PromoteRequest, PromoteResponse> HeroPromoteCommand;
// Sends a card home. It leaves what it was made of.
extern const Command<HeroReductionRequest, HeroReductionResponse> HeroReductionCommand;

}  // namespace game
