#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SeasonPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Lockey = Read("lockey");
  int StartingMonth = Read("startingMonth");  // month in which the season starts, 1 to 12
  int StartingDate = Read("startingDate");
  int Duration = Read("duration");
};

extern Table<SeasonPrototype, std::string> Seasons;

}  // namespace game
