#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

// Hints of which the loading screen shows one.
struct HintPool : engine::Row {
  std::string Id = Read("id");
  std::vector<std::string> TextKeys = Read("text");
  std::vector<std::string> Templates = Read("prefab");  // for each text its picture; "" and "?" are any
};

extern Table<HintPool, std::string> HintPools;

}  // namespace game
