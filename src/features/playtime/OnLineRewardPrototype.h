#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct OnLineRewardPrototype : engine::Row {
  int Id = Read("id");
  int OnlineTime = Read("onlineTime");  // online time in seconds at which the row's reward becomes due
  std::vector<int> Reward = Read("reward");
};

extern Table<OnLineRewardPrototype> OnLineRewardDatas;

}  // namespace game
