#pragma once

#include "engine/io/Row.h"

namespace game {

struct GuildTechCostPrototype : engine::Row {
  int Id = Read("id");
  int CostGuildgold = Read("costGuildgold");
};

}  // namespace game
