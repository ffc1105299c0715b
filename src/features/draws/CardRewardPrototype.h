#pragma once

#include "data/RewardParam.h"
#include "data/Table.h"

namespace game {

struct CardRewardPrototype : engine::Row {
  int Id = Read("id");                               // the milestones are numbered from 1
  int Count = Read("count");                         // of cards drawn so far
  std::vector<RewardParam> Reward = Read("reward");  // of which the player chooses one
  std::vector<RewardParam> ShowReward = Read("showReward");
  int Cycle = Read("cycle");
  int Sort = Read("sort");  // within its cycle
};

extern Table<CardRewardPrototype> CardRewardDatas;

// The milestone with that number. Behind the table's end its last cycle repeats without end; number 0 is an
// empty row.
CardRewardPrototype GetCardRewardProtoByLevel(int level);

}  // namespace game
