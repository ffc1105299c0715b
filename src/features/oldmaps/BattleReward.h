#pragma once

#include "engine/io/Row.h"

namespace game {

struct BattleReward : engine::Row {
  std::string Quality = Read("quality");
  int Count = Read("count");
  int Probability = Read("probability");  // of a roll from 1 to 100, the highest that gives it
};

}  // namespace game
