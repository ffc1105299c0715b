#include "data/RewardPoolPrototype.h"

#include "foundation/RandomUtil.h"

namespace game {

int RewardPoolPrototype::PickEntry() const {
  int count = static_cast<int>(RewardAmounts.size());
  if (count < 2) return count - 1;
  int picked = -1;
  float sum = 0;
  for (size_t i = 0; i < Weights.size(); ++i) {
    float next = sum + Weights[i];
    if (RandomUtil::NextDouble() * next >= sum) picked = static_cast<int>(i);
    sum = next;
  }
  return picked;
}

}  // namespace game
