#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FlowerPKPrototype : engine::Row {
  int Id = Read("id");
  int ShowSkin = Read("ShowSkin");
  std::vector<int> WinReward = Read("WinReward");
  // The flower sent to this NPC as a cost: [cost kind, item id, amount].
  std::vector<int> VoteItem = Read("voteItem");
  int RequireVoteNum = Read("requireVoteNum");
  std::string WinTitle = Read("WinRewardName");
  std::string WinContent = Read("WinRewardDesc");
};

extern Table<FlowerPKPrototype> FlowerPKDatas;

}  // namespace game
