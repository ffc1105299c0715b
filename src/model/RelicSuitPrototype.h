/*
 * Holds a row of the relic suit table. The fields fill themselves from the named columns while the
 * row is constructed; bronze, silver and gold each bring a text and a list of abilities.
 */
#pragma once

#include "battle/sim/UnitEnums.h"
#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RelicSuitPrototype : engine::Row {
  int Id = Read("id");
  game::Race Race = Read("race", game::Race::human);
  int TotalNum = Read("suitnum", 1);
  std::string BronzeDesc = Read("bronzedesc");
  std::string SilverDesc = Read("silverdesc");
  std::string GoldDesc = Read("golddesc");
  std::vector<int> BronzeAbility = Read("bronzeability");
  std::vector<int> SilverAbility = Read("silverability");
  std::vector<int> GoldAbility = Read("goldability");
  std::string SuitName = Read("suitname");
};

extern Table<RelicSuitPrototype> RelicSuitDatas;

}  // namespace game
