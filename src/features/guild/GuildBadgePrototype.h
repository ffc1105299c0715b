/*
 * Ties the number of a badge's sign to the sprite that draws it.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildBadgePrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
};

extern Table<GuildBadgePrototype> GuildBadgePrototypeDatas;

}  // namespace game
