#include "features/relics/RelicReset.h"

#include "data/CostPrototype.h"

namespace game {

std::vector<int> RelicReset::PriceAfter(int resets) {
  const CostPrototype* price = CostDatas.Find("RelicReset");
  if (!price || price->cost.empty()) return {};
  std::vector<int> cost = price->Currency;
  size_t step = std::min(static_cast<size_t>(std::max(resets, 0)), price->cost.size() - 1);
  cost.push_back(price->cost[step]);
  return cost;
}

}  // namespace game
