/*
 * Maps the id of a guild flag to the sprite that shows it.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildFlagPrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
};

extern Table<GuildFlagPrototype> GuildFlagPrototypeDatas;

}  // namespace game
