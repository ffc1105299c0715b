#pragma once

#include <vector>

namespace game {

struct BattleId;
struct ItemFromParam;

// Of the stages where a relic's pieces can be won, those worth telling: the last that the player has reached,
// and the next one.
std::vector<BattleId> RelicSources(const std::vector<ItemFromParam>& all, const BattleId& farthest);

}  // namespace game
