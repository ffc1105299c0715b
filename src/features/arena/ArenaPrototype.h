#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ArenaPrototype : engine::Row {
  int Id = Read("id");  // the arena level (1 up to the top level 7)
  int GroupTotalNum = Read("groupTotalNum");
  int GroupPlayerNum = Read("groupPlayerNum");
  int GroupDownNum = Read("groupDownNum");
  int GroupDownModulus = Read("groupDownModulus");
  std::vector<int> WinReward = Read("winReward");
  std::vector<int> LoseReward = Read("loseReward");
  std::vector<int> UpReward = Read("upReward");
  std::vector<int> StayReward = Read("stayReward");
  std::vector<int> DownReward = Read("downReward");
  std::vector<int> SeasonReward = Read("seasonReward");
  std::vector<int> FirstEntryReward = Read("firstEntryReward");
  int IdAfterSeason = Read("idAfterSeason");
  std::string BattleStage = Read("battleStage");
  std::string RankName = Read("rankName");
};

extern Table<ArenaPrototype> ArenaDatas;

}  // namespace game
