/*
 * Describes the rows of the war's reward table, each member read from its column by name, and
 * declares a search for all rows of one type.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBattlePvPRewardPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::vector<int> Param = Read("param");
  std::vector<int> Reward = Read("reward");
  std::string TitleDesc = Read("titleDesc");
};

extern Table<GuildBattlePvPRewardPrototype> GuildBattlePvPRewardPrototypeDatas;

std::vector<const GuildBattlePvPRewardPrototype*> FindGuildBattlePvPRewardPrototypeListByType(int type);

}  // namespace game
