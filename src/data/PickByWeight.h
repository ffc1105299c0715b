#pragma once

#include <vector>

#include "foundation/RandomUtil.h"

namespace game {

// One of the rows, as often as its weight says; none when no weight is above 0.
template <class Row>
const Row* PickByWeight(std::vector<const Row*> rows, float Row::*weight) {
  std::erase_if(rows, [=](const Row* row) { return !(row->*weight > 0); });
  std::vector<float> weights;
  for (const Row* row : rows) weights.push_back(row->*weight);
  return RandomUtil::RandomValue(rows, weights);
}

}  // namespace game
