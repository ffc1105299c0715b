/*
 * Works out what a card gives back when it is reduced: the goods that the table lists for its
 * star, then the gold that its levels have cost.
 */
#include "features/heroes/Reduction.h"

#include <numeric>

#include "battle/sim/UnitPrototype.h"
#include "features/heroes/LevelUp.h"
#include "features/heroes/ReductionPrototype.h"
#include "model/ERewardType.h"
#include "model/PlayerDataKey.h"

namespace game {

int Reduction::GoldIn(const UnitPrototype& unit, int level) {
  const std::vector<int>& prices = LevelUp::PricesOf(unit);
  // Level 1 has cost nothing, so level 4 adds up the first three prices. The clamp keeps level 0
  // at no price and a level beyond the list at the whole list.
  int paid = std::clamp(level - 1, 0, static_cast<int>(prices.size()));
  return std::accumulate(prices.begin(), prices.begin() + paid, 0);
}

std::vector<std::vector<int>> Reduction::WhatStays(const UnitPrototype& unit, int star, int level) {
  std::vector<std::vector<int>> goods;
  const ReductionPrototype& row = ReductionDatas[unit.IntBaseUnitId];
  for (const auto* things : {&row.ReductionMainCard, &row.ReductionSecondCard}) {
    // Only an exact star counts; without an entry for it, this list adds nothing.
    auto thing = std::ranges::find(*things, star, &ReductionParam::Stars);
    if (thing != things->end()) goods.push_back({thing->UnitCardType, thing->UnitCardId, thing->UnitCardNum});
  }
  if (int gold = GoldIn(unit, level); gold > 0)
    goods.push_back(
        {static_cast<int>(ERewardType::ResourceType), static_cast<int>(PlayerDataKey::Gold), gold});
  return goods;
}

}  // namespace game
