#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SevendayRewardPrototype : engine::Row {
  int Id = Read("id");
  int LastTime = Read("lastTime");
  std::vector<int> Rewards = Read("reward");  // one reward id per day of the activity, day 1 first
  std::string Icon = Read("icon");
  std::string Name = Read("name");
  std::string Desc = Read("desc");
  int IsShow = Read("isShow");
  // One quality (1 to 4) per day, parallel to Rewards.
  std::vector<int> RewardQuality = Read("rewardQuality");
};

extern Table<SevendayRewardPrototype> SevendayRewardDatas;

}  // namespace game
