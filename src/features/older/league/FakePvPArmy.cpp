/*
 * Draws an army for a made-up opponent from the unit table. Strength sets how far levels may fall
 * below the base level and how much each quality weighs. For each place a level is drawn first,
 * then a rarity that depends on it, then a unit among those that fit both. The units drawn so far
 * are remembered, since they change the weights for the places that follow.
 */
#include "features/older/league/FakePvPArmy.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/LevelCurve.h"
#include "engine/core/Numbers.h"
#include "features/older/league/DivisionPrototype.h"
#include "foundation/RandomUtil.h"

namespace game {

namespace {

using Rows = std::vector<const UnitPrototype*>;

int PickUniversalLevel(int baseLevel, float deltaMax) {
  const float share = RandomUtil::Range(0, 1);
  // Squaring keeps most shares near 0, and so the level near the base. With a deltaMax of -4, a
  // share of 0.5 gives 0.25 * -4 = -1, so level 10 becomes 9.
  const int delta = engine::TruncateToInt(share * share * deltaMax);
  // A positive delta has no effect, as baseLevel is itself one of the limits.
  return std::max(std::min({baseLevel + delta, baseLevel, GameConfig::Get().UnitMaxLevel}), 1);
}

int PickRarity(int level) {
  const GameConfig& config = GameConfig::Get();
  if (config.HackEnemiesRarityOverride > 0) return config.HackEnemiesRarityOverride;
  std::vector<int> rarities;
  std::vector<float> weights;
  for (const std::string& id : config.PVPBattleUnitsStarCurveId) {
    const LevelCurve* curve = LevelCurves.Find(id);
    // The curves stand for rarities 1, 2, 3 and so on in the order of their ids. One that isn't
    // found keeps its place with weight 0, so the later ones don't shift.
    rarities.push_back(static_cast<int>(rarities.size()) + 1);
    weights.push_back(curve ? std::max(curve->Eval(level), 0.f) : 0);
  }
  return std::max(RandomUtil::RandomValue(rarities, weights), 1);
}

// Of common, rare and epic rows.
std::vector<float> CreateQualityFactors(float strength, const DivisionPrototype& division) {
  const auto& config = GameConfig::Get().Leagues;
  // The override replaces the division's factors too, and strength no longer matters for quality.
  if (config.QualityOddsOverrideEnable) return config.QualityOddsOverride;
  std::vector<float> factors{division.CommonUnitFactor, division.RareUnitFactor, division.EpicUnitFactor};
  // A division factor of 2, with 1 at strength 0 and 3 at strength 1, becomes 2 * 2 = 4 at
  // strength 0.5.
  for (size_t i = 0; i < factors.size(); ++i)
    factors[i] *=
        std::lerp(config.QualityFactorStrength0.at(i), config.QualityFactorStrength1.at(i), strength);
  return factors;
}

// The more of a role there are, the fewer follow.
float RoleWeight(const UnitPrototype& unit, const Rows& taken) {
  const GameConfig& config = GameConfig::Get();
  // Indexed by the value of UnitRole, so the lists must keep the enum's order.
  const std::vector<float>* weights[] = {&config.PvPRoleWeightDPS, &config.PvPRoleWeightInterceptor,
                                         &config.PvPRoleWeightTank, &config.PvPRoleWeightHealer,
                                         &config.PvPRoleWeightLinebreaker};
  if (unit.UnitRole == UnitRole::Error) return 0;
  // With two tanks taken, a third one gets entry 2 of the tank list. A list too short for the
  // count makes at() throw; the fourth unit can need entry 3.
  return weights[static_cast<int>(unit.UnitRole)]->at(
      std::ranges::count(taken, unit.UnitRole, &UnitPrototype::UnitRole));
}

// One that fits, by its own weight and that of its quality. Mascots have none.
template <class Weigh>
std::string Pick(UnitType type, int level, const std::vector<float>& qualities, Weigh weigh) {
  const auto& races = GameConfig::Get().Races.EnabledRaces;
  // Drawn once, before looking at the units: if none of this rarity fits, no other rarity is
  // tried.
  const int rarity = PickRarity(level);
  Rows rows;
  std::vector<float> weights;
  for (const UnitPrototype& unit : Units) {
    if (unit.UnitType != type || unit.Rarity != rarity || unit.PvpUnlock > level ||
        unit.QualityLevel == UnitQualityLevels::Mascot ||
        std::ranges::count(races, engine::NameOf(unit.Race)) == 0)
      continue;
    // Quality levels count from 1 and the factors from 0.
    const float weight =
        unit.PvpFakeArmyWeight * qualities.at(static_cast<int>(unit.QualityLevel) - 1) * weigh(unit);
    // Dropping these leaves rows empty when nothing can be drawn, which gives the empty id below.
    if (weight <= 0) continue;
    rows.push_back(&unit);
    weights.push_back(weight);
  }
  return rows.empty() ? "" : RandomUtil::RandomValue(rows, weights)->Id;
}

}  // namespace

ArmyPrototype GenerateFakePvPArmy(int baseLevel, float strength, const DivisionPrototype& division) {
  const GameConfig& config = GameConfig::Get();
  strength = std::clamp(strength, 0.f, 1.f);
  const float deltaMax = std::lerp(config.Leagues.UnitLevelDeltaMaxStrength0,
                                   config.Leagues.UnitLevelDeltaMaxStrength1, strength);
  const std::vector<float> qualities = CreateQualityFactors(strength, division);
  // Sets the level even for a fixed unit, and before Pick, which needs it for the rarity and
  // PvpUnlock.
  auto pickOne = [&](UnitType type, const std::string& fixed, int& level) {
    level = PickUniversalLevel(baseLevel, deltaMax);
    return fixed.empty() ? Pick(type, level, qualities, [](const UnitPrototype&) { return 1.f; }) : fixed;
  };

  ArmyPrototype army;
  army.TowerUnit = pickOne(UnitType::Tower, config.PvpOverrideTower, army.TowerLevel);
  std::vector<size_t> slots{0, 1, 2};
  if (RandomUtil::NextDouble() < config.PvpFourUnitChance) slots.push_back(3);
  Rows taken;
  // The places are filled in random order, because each choice narrows those that come after it.
  while (!slots.empty()) {
    const size_t slot = RandomUtil::RandomValue(slots);
    std::erase(slots, slot);
    army.UnitLevels[slot] = PickUniversalLevel(baseLevel, deltaMax);
    const auto& fixed = config.PvpOverrideUnits;
    // Fixed units switch off drawing for all places: with two in the list, places 2 and 3 stay
    // empty. Their levels are still drawn.
    if (!fixed.empty()) {
      army.Units[slot] = slot < fixed.size() ? fixed[slot] : "";
      continue;
    }
    // A weight of 0 rules a unit out: its base unit is already in the army, or its cost is outside
    // the limits of this place.
    army.Units[slot] = Pick(UnitType::Unit, army.UnitLevels[slot], qualities, [&](const UnitPrototype& unit) {
      const bool isTaken = std::ranges::count(taken, unit.BaseUnitId(), &UnitPrototype::BaseUnitId) > 0;
      return isTaken || unit.BaseSpawnCost < config.PvpUnitMinCost.at(slot) ||
                     unit.BaseSpawnCost > config.PvpUnitMaxCost.at(slot)
                 ? 0
                 : RoleWeight(unit, taken);
    });
    if (const UnitPrototype* unit = Units.Find(army.Units[slot])) taken.push_back(unit);
  }
  if (RandomUtil::NextDouble() < config.PvpHeroChance)
    army.HeroUnit = pickOne(UnitType::Hero, config.PvpOverrideHero, army.HeroLevel);
  return army;
}

}  // namespace game
