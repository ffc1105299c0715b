#pragma once

#include "engine/io/Row.h"

namespace game {

struct RewardParam : engine::Row {
  int RewardType = Read("rewardType");
  int RewardId = Read("rewardId");
  int RewardWeight = Read("rewardWeight");
  int RewardNum = Read("rewardNum");
  int ShowType = Read("showType");  // 1: the entry is shown in reward previews
};

}  // namespace game
