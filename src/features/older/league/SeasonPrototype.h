#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SeasonPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Lockey = Read("lockey");
  int StartingMonth = Read("startingMonth");  // from 1
  int StartingDate = Read("startingDate");
  int Duration = Read("duration");  // months
};

extern Table<SeasonPrototype, std::string> Seasons;

// By the server's clock. None between two seasons.
const SeasonPrototype* FindCurrentSeason();

}  // namespace game
