/*
 * Rolls the contents of a chest and finds chests by their location. GenerateRewardInfo first picks
 * the units, one for each stack and none twice, and then settles the amounts. These come either
 * from "count" in the filters or from Spread, which shares out a total that grows with the
 * player's level.
 */
#include "features/older/chests/ChestPrototype.h"

#include "battle/sim/UnitPrototype.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "features/older/UnitsOffSale.h"
#include "features/oldmaps/UnitCardUtils.h"
#include "foundation/RandomUtil.h"

namespace game {

namespace {

// So many for each, and the rest at random: to more frequent units more often.
void Spread(std::vector<RewardUnitStackInfo>& stacks, int total, float slush) {
  if (stacks.empty()) return;
  // A single stack gets everything anyway, so nothing needs to be drawn.
  if (stacks.size() == 1) slush = 0;
  // With 40 cards, a slush of 0.25 and four stacks, 30 / 4 gives each 7. The 12 that remain, the
  // rest of the division among them, are drawn one by one below, so the amounts add up to the
  // total.
  const int even =
      engine::FloorToInt((1 - slush) * static_cast<float>(total)) / static_cast<int>(stacks.size());
  std::vector<RewardUnitStackInfo*> places;
  std::vector<float> weights;
  for (RewardUnitStackInfo& stack : stacks) {
    stack.Amount = even;
    total -= even;
    // Points into the vector, which must not grow until the last card is dealt.
    places.push_back(&stack);
    weights.push_back(UnitCardUtils::GetPickUnitWeight(*stack.Unit));
  }
  for (; total > 0; --total) ++RandomUtil::RandomValue(places, weights)->Amount;
}

}  // namespace

std::vector<RewardUnitStackInfo> ChestPrototype::GenerateRewardInfo(int level) const {
  const int stackCount = std::min(TotalStacks, UnitStacks);
  if (stackCount < 1) return {};
  // The upper end is exclusive: 10 and 13 give 10, 11 or 12, before the share for the level is
  // added.
  const int total =
      RandomUtil::Next(MinUnits, MaxUnits) + engine::RoundToInt(IncrUnits * static_cast<float>(level));
  std::vector<const UnitPrototype*> excludes;
  if (Location == ChestLocation::store) excludes = UnitsOffSale();
  std::vector<RewardUnitStackInfo> stacks;
  bool isCounted = false;
  for (int i = 0; i < stackCount; ++i) {
    // Filters take turns when there are more stacks than filters: two filters and five stacks give
    // 0, 1, 0, 1, 0.
    const StringUtils::KeyValues& filter = Args[static_cast<size_t>(i) % Args.size()];
    const UnitPrototype* unit = UnitCardUtils::PickUnit(filter, excludes);
    // The first filter without a unit ends the picking; later filters are not tried, and the
    // stacks so far share the whole total.
    if (!unit) break;
    excludes.push_back(unit);
    stacks.push_back({unit});
    for (const auto& [key, values] : filter) {
      if (key != "count") continue;
      stacks.back().Amount += engine::ParseNumber<int>(values.front(), 0);
      // One count is enough to turn Spread off for the whole chest; a stack whose filter has none
      // then stays at 0.
      isCounted = true;
    }
  }
  if (!isCounted) Spread(stacks, total, Slush);
  return stacks;
}

std::vector<StringUtils::KeyValues> ChestPrototype::FiltersOf(const std::vector<std::string>& texts) {
  std::vector<StringUtils::KeyValues> filters;
  for (const std::string& text : texts) filters.push_back(StringUtils::ParseKeyValues(engine::Trim(text)));
  // An empty filter stands in for none at all, since the picking divides by the number of filters.
  if (filters.empty()) filters.emplace_back();
  return filters;
}

std::vector<const ChestPrototype*> GetStoreChests() {
  return Chests.FindAll([](const ChestPrototype& chest) { return chest.Location == ChestLocation::store; });
}

std::vector<const ChestPrototype*> GetPvPChests(std::string_view templateName) {
  return Chests.FindAll([&](const ChestPrototype& chest) {
    return chest.Location == ChestLocation::pvp && chest.Template == templateName;
  });
}

}  // namespace game
