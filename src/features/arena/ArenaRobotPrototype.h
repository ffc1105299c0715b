#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ArenaRobotPrototype : engine::Row {
  int Id = Read("id");  // robot row id (uid / 10,000 of the robot's rank entries)
  int RankId = Read("rankId");
  int Level = Read("level");
  int Star = Read("star");
  std::string PvpBattleId = Read("pvpBattleId");
  int IconId = Read("iconId");
  std::string RobotName = Read("robotName");
  int AvatarIcon = Read("avatarFrame", 1);
};

extern Table<ArenaRobotPrototype> ArenaRobotDatas;

}  // namespace game
