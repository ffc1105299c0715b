/*
 * Holds one table row per record, filled through the member initialisers, so the columns are read
 * in the order in which the fields are declared.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGNPCPrototype : engine::Row {
  int ID = Read("id");
  std::string BattleID = Read("BattleID");
  int BattleLevel = Read("BattleLevel");
  std::vector<int> BattleStars = Read("BattleStars");
  std::vector<int> Rewards = Read("Rewards");
  std::vector<int> EquipID = Read("EquipID");
  int EquipLevel = Read("EquipLevel");
  int NPCRelicID = Read("NPCRelicID");
};

extern Table<GvGNPCPrototype> GvGNPCDatas;

}  // namespace game
