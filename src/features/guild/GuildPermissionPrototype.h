#pragma once

#include "engine/io/Row.h"

namespace game {

struct GuildPermissionPrototype : engine::Row {
  int Id = Read("id");
};

}  // namespace game
