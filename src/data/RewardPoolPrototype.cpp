/*
 * Draws an entry of a reward pool and works out its amount; the index from PickEntry goes into
 * CalcFinalAmount, which gives 0 for -1.
 */
#include "data/RewardPoolPrototype.h"

#include "data/GameConfig.h"
#include "foundation/RandomUtil.h"

namespace game {

static float ValueAt(const std::vector<float>& values, int index) {
  return index < static_cast<int>(values.size()) ? values[index] : 0;
}

int RewardPoolPrototype::PickEntry() const {
  int count = static_cast<int>(RewardAmounts.size());
  // An empty pool gives -1, and a single reward is picked whatever its weight.
  if (count < 2) return count - 1;
  int picked = -1;
  float sum = 0;
  for (size_t i = 0; i < Weights.size(); ++i) {
    float next = sum + Weights[i];
    // Each entry replaces the pick with the chance weight / sum so far. With weights 1 and 3, the
    // second takes over in 3 of 4 cases.
    if (RandomUtil::NextDouble() * next >= sum) picked = static_cast<int>(i);
    sum = next;
  }
  return picked;
}

int RewardPoolPrototype::CalcFinalAmount(int index, int level) const {
  if (index < 0 || index >= static_cast<int>(RewardAmounts.size())) return 0;
  if (level == 0) return RewardAmounts[index];
  if (level < 0 || level > GameConfig::Get().PlayerMaxLevel) return 0;
  // Fractions are cut off: amount 100, increment 2.5 and level 4 give 100 + 7 = 107. A bonus share
  // of 0.2 then adds at most 21.
  int amount = RewardAmounts[index] + static_cast<int>(ValueAt(RewardIncrements, index) * (level - 1));
  float bonus = RandomUtil::Range(0, ValueAt(RewardRandomBonus, index));
  return amount + static_cast<int>(bonus * amount);
}

}  // namespace game
