#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildTechLevelPrototype : engine::Row {
  int Id = Read("id");
  int TechId = Read("techId");
  int TechLevel = Read("techLevel");
  int Cost = Read("cost");  // experience that completes this level; 0 marks the maximum level
  int Type = Read("type");
  std::vector<int> Param = Read("param");
};

extern Table<GuildTechLevelPrototype> GuildTechLevelPrototypeDatas;

const GuildTechLevelPrototype* GetGuildTechLevelProto(int techId, int level);

}  // namespace game
