/*
 * Boils lists of units down to single numbers for decisions: life, damage, the mana worth of a
 * blow, or a place to aim at. Life below 0 counts as 0 wherever it is summed or divided. The mana
 * worth is built in steps, from the damage that lands, to the part of life it takes, to that part
 * of the price.
 */
#include "battle/actions/AiUtils.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "engine/core/Numbers.h"

namespace game {

namespace {

bool IsTower(const UnitInstance& unit) {
  return unit.Prototype->UnitType == UnitType::Tower;
}

float SumOf(const AiUtils::Units& units, engine::FunctionRef<float(const UnitInstance&)> value) {
  float sum = 0;
  for (const UnitInstance* unit : units)
    if (!IsTower(*unit)) sum += value(*unit);
  return sum;
}

constexpr auto CostOf = [](const UnitInstance& unit) {
  return static_cast<float>(unit.Prototype->BaseSpawnCost);
};

// Gives 0 for a unit without maximum life, instead of dividing by zero.
float PartOfLife(const UnitInstance& unit, float life) {
  return unit.MaxLife() > 0 ? std::max(life, 0.f) / unit.MaxLife() : 0;
}

}  // namespace

// Tries the underscores from the last to the first, until a digit follows one: "archer_03_elite"
// is cut before "_03". The test i > 0 keeps i - 1 from wrapping around.
std::string AiUtils::GetUnitIdWithoutRarity(const std::string& id) {
  for (size_t i = id.rfind('_'); i != std::string::npos && i > 0; i = id.rfind('_', i - 1))
    if (i + 1 < id.size() && id[i + 1] >= '0' && id[i + 1] <= '9') return id.substr(0, i);
  return "";
}

float AiUtils::GetTotalHealthOfUnits(const Units& units, bool includeTower) {
  float sum = 0;
  for (const UnitInstance* unit : units)
    if (includeTower || !IsTower(*unit)) sum += std::max(unit->Life(), 0.f);
  return sum;
}

float AiUtils::GetTotalDamageOfUnits(const Units& units) {
  return SumOf(units, [](const UnitInstance& unit) { return unit.Damage(); });
}

// Damage beyond the life that is left does not count: 80 on a unit with 30 left gives 30.
float AiUtils::EstimateDamageToUnit(const UnitInstance& unit, float damage) {
  if (unit.Buffs.HasBuff(BuffType::Invulnerable) || unit.Buffs.HasBuff(BuffType::PointShield)) return 0;
  return engine::Clamp(damage, 0, std::max(unit.Life(), 0.f));
}

// With price 4, full life 100 and 50 left, a damage of 30 gives 0.3 * 4 = 1.2, and 2.4 for a hero.
float AiUtils::GetManaImpactFromDamage(const Units& units, float damage) {
  float sum = 0;
  for (const UnitInstance* unit : units)
    sum += PartOfLife(*unit, EstimateDamageToUnit(*unit, damage)) * CostOf(*unit) *
           (unit->Prototype->UnitType == UnitType::Hero ? 2 : 1);
  return sum;
}

// The mean position, so enemies at 2 and 6 give 4; without enemies it is 0.
float AiUtils::GetTowerTargetX(const ArmyInstance& army) {
  Units enemies =
      army.OppositeArmy()->FindUnits([](const UnitInstance& unit) { return unit.View() && !IsTower(unit); });
  float sum = 0;
  for (const UnitInstance* unit : enemies) sum += unit->PositionX();
  return enemies.empty() ? 0 : sum / static_cast<float>(enemies.size());
}

}  // namespace game
