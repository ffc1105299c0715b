#pragma once

#include "data/RewardParam.h"

namespace game {

struct RewardPrototype : engine::Row {
  int Id = Read("id");
  std::vector<RewardParam> RewardParams = Read("rewardPara");
};

}  // namespace game
