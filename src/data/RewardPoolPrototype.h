#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// Rewards of which one is drawn. Each list has a value for each of them; what is missing is 0 or none.
struct RewardPoolPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<int> RewardAmounts = Read("amount");
  std::vector<float> RewardIncrements = Read("incrementQuantity");  // for each level above 1
  std::vector<float> RewardRandomBonus = Read("randomBonus");       // at most this share of the amount
  std::vector<std::string> RewardTypes = Read("type");
  std::vector<float> Weights = Read("weight");
  std::vector<std::string> Args = Read("args");  // for "unit" a filter of the units

  // The place of a random one, as often as its weight says; -1 when there is none.
  int PickEntry() const;
  // How much of it a player of that level gets. Level 0 is the amount of the table.
  int CalcFinalAmount(int index, int level) const;
};

extern Table<RewardPoolPrototype, std::string> RewardPools;

}  // namespace game
