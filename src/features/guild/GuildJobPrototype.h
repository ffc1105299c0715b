#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GuildJobPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> JurisdictionId = Read("jurisdictionId");
};

extern Table<GuildJobPrototype> GuildJobPrototypeDatas;

}  // namespace game
