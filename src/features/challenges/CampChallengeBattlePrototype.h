/*
 * Describes a camp battle as a table row, each field read from its column, and declares how to
 * find one by race and floor.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct CampChallengeBattlePrototype : engine::Row {
  int Id = Read("id");
  int Race = Read("race");
  int Floor = Read("floor");
  // Key into PvEBattles, where the battle itself is described.
  std::string Battle = Read("battle");
  int BattleLevel = Read("battleLevel");
  int BattleStar = Read("battleStar");
  std::vector<int> Reward = Read("reward");
  std::vector<int> EquipIds = Read("equipId");
  int EquipLevel = Read("equipLevel");
  int RelicId = Read("relicId");
};

extern Table<CampChallengeBattlePrototype> CampChallengeBattleDatas;

const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor);

}  // namespace game
