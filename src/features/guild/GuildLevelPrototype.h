#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildLevelPrototype : engine::Row {
  int Id = Read("id");
  int Level = Read("level");
  int LevelNeedExp = Read("levelNeedExp");  // for the next level; 0 for the highest one
  int MaxNum = Read("maxNum");
  int ViceNum = Read("viceNum");
  int BuildMaxLevel = Read("buildMaxLevel");
  std::vector<int> CanUseBuild = Read("canUseBuild");
  int BuildUpNeedExp = Read("buildUpNeedExp");
};

extern Table<GuildLevelPrototype> GuildLevelPrototypeDatas;

}  // namespace game
