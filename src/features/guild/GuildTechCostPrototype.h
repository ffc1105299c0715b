/*
 * Declares the rows in which GuildTechs finds the guild gold cost by total level.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildTechCostPrototype : engine::Row {
  int Id = Read("id");
  int CostGuildgold = Read("costGuildgold");
};

extern Table<GuildTechCostPrototype> GuildTechCostPrototypeDatas;

}  // namespace game
