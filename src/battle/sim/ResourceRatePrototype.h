#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ResourceRatePrototype : engine::Row {
  std::string Id = Read("id");
  std::string Unit = Read("unit");
  std::vector<int> Cost = Read("cost");  // Cost[i] is the mana paid to rise to tier i; Cost[0] is never paid
  std::vector<float> Rate = Read("rate");  // Rate[i] is the mana earned per second at tier i
  std::vector<int> Cap = Read("cap");      // Cap[i] is the most mana an army can hold at tier i
};

extern Table<ResourceRatePrototype, std::string> ResourceRates;

}  // namespace game
