#pragma once

#include "engine/io/Row.h"

namespace game {

struct RewardPoolPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<int> RewardAmounts = Read("amount");
  std::vector<float> RewardIncrements = Read("incrementQuantity");
  std::vector<float> RewardRandomBonus = Read("randomBonus");
  std::vector<std::string> RewardTypes = Read("type");
  std::vector<float> Weights = Read("weight");
  std::vector<std::string> Args = Read("args");
};

}  // namespace game
