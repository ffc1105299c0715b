/*
 * Declares a table whose rows carry nothing but their id.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildPermissionPrototype : engine::Row {
  int Id = Read("id");
};

extern Table<GuildPermissionPrototype> GuildPermissionPrototypeDatas;

}  // namespace game
