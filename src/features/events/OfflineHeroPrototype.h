#pragma once

#include "engine/io/Row.h"

namespace game {

struct OfflineHeroPrototype : engine::Row {
  int Id = Read("id");
  int HeroId = Read("heroId");
  int HeroStar = Read("heroStar");
  // Gold yield bonus in thousandths (value ÷ 1000); the idle screens apply it to the first idle reward.
  int GoldUpModulus = Read("goldUpModulus");
  std::string GoldUpDesc = Read("goldUpDesc");
  // Diamond yield bonus in thousandths; the idle screens apply it to the third idle reward.
  int DiamondUpModulus = Read("diamondUpModulus");
  std::string DiamondUpDesc = Read("diamondUpDesc");
  // Shortening of the second idle reward's cycle, in thousandths.
  int Reward2TimeReduce = Read("reward2TimeReduce");
  std::string Reward2TimeReduceDesc = Read("reward2TimeReduceDesc");
  std::vector<int> Reward2WeightUpList = Read("reward2WeightUpList");
  int Reward2WeightUpModulus = Read("reward2WeightUpModulus");
  std::string Reward2WeightUpDesc = Read("reward2WeightUpDesc");
};

}  // namespace game
