/*
 * Rows of the ship table, keyed by level. The player's record looks up its ship by level and takes
 * the row with the next id as the upgrade, whose price stands in the row of the ship being left.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct OfflineShipUpgradeCostParam : engine::Row {
  int CostType = Read("costType");
  int CostId = Read("costId");
  int CostNum = Read("costNum");
};

struct OfflineShipPrototype : engine::Row {
  int Id = Read("id");
  std::vector<OfflineShipUpgradeCostParam> UpgradeCost = Read("upgradeCost");
  int TimeLimit = Read("timeLimit");  // hours of toll for which it has room
  int ExploreMapLimit = Read("exploreMapLimit");
  std::string ShipName = Read("shipName");
  std::string ShipTexture = Read("shipTexture");
  int HeroNum = Read("heroNum");
};

extern Table<OfflineShipPrototype> OfflineShipDatas;

}  // namespace game
