#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct OfflineHeroPrototype : engine::Row {
  int Id = Read("id");
  int HeroId = Read("heroId");
  int HeroStar = Read("heroStar");
  // Thousandths more gold: of the first idle reward.
  int GoldUpModulus = Read("goldUpModulus");
  std::string GoldUpDesc = Read("goldUpDesc");
  // Thousandths more diamonds: of the third idle reward.
  int DiamondUpModulus = Read("diamondUpModulus");
  std::string DiamondUpDesc = Read("diamondUpDesc");
  // By how many thousandths the cycle of the second idle reward is shorter.
  int Reward2TimeReduce = Read("reward2TimeReduce");
  std::string Reward2TimeReduceDesc = Read("reward2TimeReduceDesc");
  std::vector<int> Reward2WeightUpList = Read("reward2WeightUpList");
  int Reward2WeightUpModulus = Read("reward2WeightUpModulus");
  std::string Reward2WeightUpDesc = Read("reward2WeightUpDesc");
};

extern Table<OfflineHeroPrototype> OfflineHeroDatas;

const OfflineHeroPrototype* FindOfflineHeroPrototype(int heroId, int star);

}  // namespace game
