#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct PlayerLevelPrototype : engine::Row {
  int Level = Read("level");
  int LevelUpStamina = Read("LevelUpStamina");
  std::vector<int> LevelUpReward = Read("LevelUpReward");  // beside stamina, rows of the reward table
  std::vector<std::string> Chests = Read("chest");

  // The experience from this level to the next: the table's, unless the settings have another.
  int XpToLevelUp() const;

 private:
  int m_Xp = Read("xp");
};

extern Table<PlayerLevelPrototype> PlayerLevelDatas;
extern Table<PlayerLevelPrototype> PlayerLevels;

}  // namespace game
