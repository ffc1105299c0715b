#pragma once

#include "engine/io/Row.h"

namespace game {

struct GuildJobPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> JurisdictionId = Read("jurisdictionId");
};

}  // namespace game
