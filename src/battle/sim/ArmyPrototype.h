/*
 * Holds an army of four unit places, a hero and a tower, with level 1 as the fallback for each.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ArmyPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<std::string> Units = {Read("unit01"), Read("unit02"), Read("unit03"), Read("unit04")};
  // Parallel to Units: ToJson takes the level at the unit's index without a check, so it must
  // never be the shorter one.
  std::vector<int> UnitLevels = {Read("level01", 1), Read("level02", 1), Read("level03", 1),
                                 Read("level04", 1)};
  std::string HeroUnit = Read("hero");
  int HeroLevel = Read("levelHero", 1);
  std::string TowerUnit = Read("tower");
  int TowerLevel = Read("levelTower", 1);

  engine::Json ToJson() const;
};

extern Table<ArmyPrototype, std::string> Armies;

}  // namespace game
