#pragma once

#include <memory>
#include <vector>

#include "battle/sim/BattleId.h"

namespace game {

struct ArmyPrototype;
struct HeroData;
struct PvPBattlePrototype;

// No battle of the server: see BattleMode::Traits::IsPractice. The stage is the opponent's place in the
// table, from 1.
inline constexpr BattleType LeagueType = static_cast<BattleType>(102);
BattleId IdOf(const PvPBattlePrototype& opponent);

// The tower first, then the hero.
std::vector<std::shared_ptr<HeroData>> CardsOf(const ArmyPrototype& army);

}  // namespace game
