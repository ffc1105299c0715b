#pragma once

#include "data/ResourceType.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// A price that rises with each purchase.
struct EscalatingCost : engine::Row {
  std::string Id = Read("id");
  ResourceType Currency = Read("currency");
  std::vector<int> Cost = Read("cost");

  // After so many purchases; the last price stays. Negative when there is none.
  int Eval(int index) const;
};

extern Table<EscalatingCost, std::string> Costs;

}  // namespace game
