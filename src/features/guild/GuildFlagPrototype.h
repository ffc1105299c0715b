#pragma once

#include "engine/io/Row.h"

namespace game {

struct GuildFlagPrototype : engine::Row {
  int Id = Read("id");
  std::string Icon = Read("icon");
};

}  // namespace game
