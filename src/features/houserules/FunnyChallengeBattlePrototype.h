#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "features/campaign/StoryStages.h"

namespace game {

struct FunnyChallengeBattlePrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("race");
  int Floor = Read("floor");
  std::string Battle = Read("battle");
  int BattleLevel = Read("battleLevel");
  int BattleStar = Read("battleStar");
  std::vector<int> MeantFor = Read("meantFor");  // a squad's level and stars
  std::vector<int> FirstKillReward = Read("firstKillReward");
  std::vector<int> BattleReward = Read("battleReward");
  // The unit shown in the dialog: [unit id, skin number counted from 1].
  std::vector<std::string> ShowUnit = Read("showUnit");
  std::vector<int> EquipIds = Read("equipId");
  int EquipLevel = Read("equipLevel");
  int RelicID = Read("relicLevel");
};

extern Table<FunnyChallengeBattlePrototype> FunnyChallengeBattleDatas;

const FunnyChallengeBattlePrototype* FinFunnyChallengeBattlePrototype(int challenge, int floor);
std::vector<const FunnyChallengeBattlePrototype*> FinFunnyChallengeBattlePrototypeList(int challenge);

// Who waits there, in the order of the battle's Formation.
std::vector<StoryEnemy> FunnyEnemies(const FunnyChallengeBattlePrototype& level);

}  // namespace game
