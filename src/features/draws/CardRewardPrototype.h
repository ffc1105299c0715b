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

// There is always another one: after the table's end its last cycle comes round again and again. Before the
// first one nothing was drawn.
CardRewardPrototype GetCardRewardProtoByLevel(int level);

}  // namespace game
