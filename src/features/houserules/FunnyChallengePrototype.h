/*
 * Defines the rows of the house rules themselves: BattleCount caps the battles of one day, from
 * which PlayerFunny works out how many are left, and TaskPool refers to rows of
 * FunnyTaskBattleDatas.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct FunnyChallengePrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
  int OpenSort = Read("openSort");
  int BattleCount = Read("battleCount");
  std::vector<int> ParticipReward = Read("participReward");
  std::vector<int> WinReward = Read("winReward");
  std::string NameKey = Read("nameKey");
  std::string DescKey = Read("descKey");
  std::vector<int> LimitParam = Read("limitPara");
  std::vector<int> TaskPool = Read("taskPool");
};

extern Table<FunnyChallengePrototype> FunnyChallengeDatas;

}  // namespace game
