#pragma once

#include "buy.names.h"
#include "hero.names.h"
#include "item.names.h"
#include "net/Command.h"

namespace game {

struct HeroData;

// Buys so many levels for a card.
extern const Command<UpgradeHeroLevelRequest, UpgradeHeroLevelResponse> HeroUpgradeLevelCommand;
// A locked card is nobody's helper.
extern const Command<HeroLockRequest> HeroLockCommand;
extern const Command<HeroUnlockRequest> HerounlockCommand;
extern const Command<HeroReplaceSkinRequest, HeroReplaceSkinResponse> HeroReplaceSkinCommand;
// A gift for the first card of each kind.
extern const Command<HeroReceiveUnlockRewardRequest, HeroReceiveUnlockRewardResponse>
    HeroReceiveUnlockRewardCommand;
// Uses things from the bag, or calls a hero with his splinters.
extern const Command<UseItemRequest, UseItemResponse> HeroUserItemCommand;
extern const Command<ChooseBoxRequest, ChooseBoxResponse> ChooseHeroBoxCommand;
// All cards anew. The login brings them, so no screen asks.
extern const Command<Nothing> HeroInfoGetAllCommand;
// Room for more cards.
extern const Command<BuyHeroBagRequest, BuyHeroBagResponse> HeroBuyBagCommand;

// As tasks number the kinds of cards: tower, hero, soldier.
int TaskKindOf(const HeroData& card);

}  // namespace game
