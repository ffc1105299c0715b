#pragma once

#include "battle/sim/unit/UnitInstance.h"

namespace game {

// How a mind reckons: groups of units as life, damage and mana.
class AiUtils {
 public:
  using Units = std::vector<UnitInstance*>;

  // "archer_03" is an "archer"; "" for an id without a number.
  static std::string GetUnitIdWithoutRarity(const std::string& id);

  static float GetTotalHealthOfUnits(const Units& units, bool includeTower);
  static float GetTotalDamageOfUnits(const Units& units);  // without towers, like the next ones
  // What so much damage would cost the enemy: the mana price of the units, for the part of their life that it
  // takes.
  static float GetManaImpactFromDamage(const Units& units, float damage);
  static float EstimateDamageToUnit(const UnitInstance& unit, float damage);

  // Where the ability of its tower does most: in the middle of the enemy's units.
  static float GetTowerTargetX(const ArmyInstance& army);
};

}  // namespace game
