/*
 * Ties the number of a badge's ground to the sprite that draws it.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBadgeBgPrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
};

extern Table<GuildBadgeBgPrototype> GuildBadgeBgPrototypeDatas;

}  // namespace game
