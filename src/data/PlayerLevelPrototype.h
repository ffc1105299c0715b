#pragma once

#include "engine/io/Row.h"

namespace game {

struct PlayerLevelPrototype : engine::Row {
  int Level = Read("level");
  int LevelUpStamina = Read("LevelUpStamina");
  std::vector<std::string> Chests = Read("chest");
  int xpToLevelUp = Read("xp");
};

}  // namespace game
