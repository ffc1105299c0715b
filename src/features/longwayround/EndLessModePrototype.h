#pragma once

#include "battle/sim/AbstractBattlePrototype.h"
#include "data/Table.h"

namespace game {

struct EndLessModePrototype : AbstractBattlePrototype {
  int EndLessId = Read("id");
  int TotalWaves = Read("totalWaves");
  int LimitTime = Read("limitTime");  // time limit of the battle in seconds
  // Time score rule: [seconds per step, points per step].
  std::vector<int> BaseTimeScore = Read("baseTimeScore");
  // Clear bonus rule: [seconds per step, points per step].
  std::vector<int> ExtraTimeScore = Read("extraTimeScore");
  std::vector<int> UnitScore = Read("unitScore");  // crossing score rule: [points per unit, points per hero]
  std::vector<int> MonsterLevel = Read("monsterLevel");    // and stars, of the group with this number
  std::vector<int> MeantFor = Read("meantFor");            // a squad's level and stars
  std::vector<std::string> Formation = Read("formation");  // who comes in the waves
  int BattleLimit = Read("battleLimit");
  std::string GroupName = Read("groupName");
};

extern Table<EndLessModePrototype> EndLessModeDatas;

struct StoryEnemy;
// Whom a group of players meets.
std::vector<StoryEnemy> EndlessEnemies(int group);

}  // namespace game
