/*
 * Turns rows of the unit table into the numbers, costs, relatives and card sprites of a unit. The
 * constructor multiplies the settings' factors into the base values once, and Complete may then
 * let rows borrow from rows of another rarity. Strength at a level is a base value times the
 * factor of a curve, looked up by name at the moment of asking. Relatives are found through
 * BaseUnit: first the base row, then the rows that name it. Lookups that fail give a null pointer
 * or an empty list, so callers must check.
 */
#include "battle/sim/UnitPrototype.h"

#include "battle/sim/UnitAbilityCostPrototype.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "data/LevelCurve.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

using engine::Format;

namespace {

// A curve that is not in the table counts as factor 1, so the unit keeps its base value at such a
// level instead of dropping to 0.
float FactorOf(const std::string& curve, int level) {
  const LevelCurve* factors = LevelCurves.Find(curve);
  return factors ? factors->Eval(level) : 1;
}

// A list has commas.
bool Lists(const std::string& ids, const std::string& wanted) {
  if (ids.find(',') == std::string::npos) return ids == wanted;
  // "oda_01, quill_01" splits into "oda_01" and " quill_01"; Trim takes away the blank, or the
  // second id would not match.
  for (const std::string& id : engine::Split(ids, ","))
    if (engine::Trim(id) == wanted) return true;
  return false;
}

// As the rows of the prices call it.
std::string CostKind(UnitType type) {
  // The result becomes part of a key and must fit the price rows letter by letter: a soldier asks
  // for "Evolve Minion" with a blank, but "UpgradeMinion" without one.
  return type == UnitType::Unit ? "Minion" : engine::NameOf(type);
}

}  // namespace

// The member initialisers have read the row before this body runs, so the factors meet the raw
// values. With a health factor of 1.5, a BaseLife of 200 becomes 300, and Life then scales from
// 300. Copying a row does not run this again, so Complete doesn't multiply twice.
UnitPrototype::UnitPrototype() {
  const GameConfig& config = GameConfig::Get();
  BaseLife = engine::RoundToInt(BaseLife * config.HackUnitHealthFactor);
  BaseShields = engine::RoundToInt(BaseShields * config.HackUnitShieldFactor);
  BaseSpawnCost = engine::RoundToInt(BaseSpawnCost * config.HackUnitSpawnCostFactor);
  BaseDPS *= config.HackUnitDpsFactor;
}

// Whoever has no role that we know stands in front.
UnitRole UnitPrototype::RoleOf(const std::string& name) {
  auto role = engine::FindEnum<game::UnitRole>(name);
  // A value that was found but is not a defined member of the enum ends as Tank, too.
  return role && engine::IsDefined(*role) ? *role : game::UnitRole::Tank;
}

// HackRarityMap tells at place Rarity - 1 which rarity to borrow from. With the map {1, 3, 3}, a
// row of rarity 2 takes over the row of rarity 3 with the same base id, while rarities 1 and 3
// stay as they are. If the unit has no row of that rarity, nothing changes.
void UnitPrototype::Complete(std::span<UnitPrototype> rows) {
  const GameConfig& config = GameConfig::Get();
  if (!config.HackRarityEnable) return;
  // Borrowing reads from this copy because rows are overwritten on the way. With the map {2, 1},
  // row 1 takes the values of row 2; without the copy, row 2 would then get its own values back
  // from row 1.
  const std::vector<UnitPrototype> originals(rows.begin(), rows.end());
  for (UnitPrototype& row : rows) {
    // Rarity 0 wraps round to a huge index and is skipped by the size check below.
    size_t index = row.Rarity - 1;
    if (index >= config.HackRarityMap.size() || config.HackRarityMap[index] == row.Rarity) continue;
    for (const UnitPrototype& other : originals) {
      if (other.Rarity != config.HackRarityMap[index] || other.BaseUnitId() != row.BaseUnitId()) continue;
      // The old row is set aside, so that what identifies it can be put back after the copy: Id,
      // BaseUnit and Rarity, by which other lookups find it, and its weight for random buying.
      UnitPrototype present = std::exchange(row, other);
      // The model must follow the borrowed values, so the row points to the lender's id.
      row.OverrideTemplateId = other.Id;
      row.Id = present.Id;
      row.BaseUnit = present.BaseUnit;
      row.Rarity = present.Rarity;
      row.RandomBuyWeight = present.RandomBuyWeight;
    }
  }
}

// --- Other tables ---

const UnitPrototype* UnitPrototype::BaseUnitPrototype() const {
  return BaseUnit.empty() ? this : Units.Find(BaseUnit);
}

const std::vector<int>& UnitPrototype::UnitAbilityCosts() const {
  // The result is a reference, so the empty list must outlive the call.
  static const std::vector<int> none;
  const UnitAbilityCostPrototype* costs = game::UnitAbilityCosts.Find(Id);
  return costs ? costs->Cost : none;
}

// Goes up to the base row and from there to the rows that name it. The base is compared by itself
// first, as a base row with an empty BaseUnit would not turn up in the search. Gives null if the
// unit has no such rarity; it does not fall back to a near one.
const UnitPrototype* FindUnitPrototype(const UnitPrototype* unit, int rarity) {
  if (!unit || rarity < 0 || unit->Rarity == rarity) return unit;
  const UnitPrototype* base = unit->BaseUnitPrototype();
  if (!base || base->Rarity == rarity) return base;
  return Units.FindFirst(
      [&](const UnitPrototype& other) { return other.Rarity == rarity && other.BaseUnit == base->Id; });
}

const UnitPrototype* FindUnitPrototypeByIntBaseUnitId(int id) {
  // 0 means no unit here, even if a row should carry that number.
  if (id == 0) return nullptr;
  return Units.FindFirst([&](const UnitPrototype& unit) { return unit.IntBaseUnitId == id; });
}

std::vector<const UnitPrototype*> FindAllUnitPrototype(const UnitPrototype* unit) {
  const UnitPrototype* base = unit ? unit->BaseUnitPrototype() : nullptr;
  if (!base) return {};
  return Units.FindAll([&](const UnitPrototype& other) { return other.BaseUnit == base->Id; });
}

// --- Its strength ---

float UnitPrototype::DPS(int level) const {
  return BaseDPS * FactorOf(DPSLevelCurve, level);
}

float UnitPrototype::AttackDamage(int level) const {
  // BaseAttackRate is the time between two blows, not blows in a second, so multiplying is right:
  // 50 damage a second at one blow in 1.2 seconds makes 60 a blow.
  return DPS(level) * BaseAttackRate;
}

float UnitPrototype::Life(int level) const {
  return FactorOf(LifeLevelCurve, level) * static_cast<float>(BaseLife);
}

float UnitPrototype::Shields(int level) const {
  return FactorOf(ShieldLevelCurve, level) * static_cast<float>(BaseShields);
}

// Names of races, types and roles must equal the enum's names exactly. A new UnitSelectorType
// needs a case here, or it reaches the throw at the end.
bool UnitPrototype::Matches(UnitSelectorType selector, const std::string& selectorId) const {
  const bool isTower = UnitType == game::UnitType::Tower;
  switch (selector) {
    case UnitSelectorType::AnyUnit:
      return true;
    case UnitSelectorType::AnyUnlockedUnit: {
      PlayerData* player = DataManager::NativePlayerData();
      // Cards are looked up by base id, so a row of higher rarity counts as unlocked with its
      // unit. Without a player or a card the answer is no.
      auto card = player ? player->Record<UnitInventory>().FindUnit(BaseUnitId()) : nullptr;
      return card && !card->CardLocked;
    }
    case UnitSelectorType::Race:
      return engine::NameOf(Race) == selectorId;
    case UnitSelectorType::CreatureOfRace:
      // Heroes count as creatures, too; just towers are left out.
      return engine::NameOf(Race) == selectorId && !isTower;
    case UnitSelectorType::HeroOfRace:
      return engine::NameOf(Race) == selectorId && UnitType == game::UnitType::Hero;
    case UnitSelectorType::TowerOfRace:
      return engine::NameOf(Race) == selectorId && isTower;
    case UnitSelectorType::UnitByUnitType:
      return engine::NameOf(UnitType) == selectorId;
    case UnitSelectorType::Creature:
      return !isTower;
    case UnitSelectorType::UnitByUnitRole:
      return engine::NameOf(UnitRole) == selectorId;
    case UnitSelectorType::UnitByBaseId:
      // Fits the rows of a unit at whatever rarity, while UnitById below fits the one row with
      // that id.
      return Lists(selectorId, BaseUnitId());
    case UnitSelectorType::UnitById:
      return Lists(selectorId, Id);
  }
  throw engine::OutOfRange("Unhandled select type: " + engine::NameOf(selector));
}

const EscalatingCost* UnitPrototype::EvolveCost() const {
  return Costs.Find("Evolve " + CostKind(UnitType));
}

const EscalatingCost* UnitPrototype::UpgradeCost() const {
  return Costs.Find("Upgrade" + CostKind(UnitType));
}

// --- The card ---

std::string UnitPrototype::ClassIcon() const {
  // Type goes before role: a hero who heals still gets the icon of heroes.
  if (UnitType == game::UnitType::Tower) return "icon-tower";
  if (UnitType == game::UnitType::Hero) return "icon-heroes";
  switch (UnitRole) {
    case game::UnitRole::Tank:
      return "icon-guard";
    case game::UnitRole::Healer:
      return "state-healing";
    default:
      return "icon-battle";
  }
}

// The races numbered from 990 on share the icons of the first five, one to one. None has no icon
// and gives an empty name.
std::string UnitPrototype::RaceIcon() const {
  switch (Race) {
    case game::Race::human:
    case game::Race::medieval:
      return "race-human";
    case game::Race::orc:
    case game::Race::undead:
      return "race-orc";
    case game::Race::elf:
    case game::Race::jade:
      return "race-elf";
    case game::Race::evil:
    case game::Race::invaders:
      return "race-evil";
    case game::Race::ice:
    case game::Race::robot:
      return "race-ice";
    default:
      return "";
  }
}

const UnitQualityLook& UnitPrototype::QualityLook() const {
  static const UnitQualityLook Looks[] = {
      {{167, 186, 201},
       {255, 255, 255},
       "shangcheng_dikuang_304",
       "taizi_zhuangshi_102",
       "taizi_zhuangshi_103",
       "taizi_zhuangshi_101"},
      {{69, 148, 209},
       {102, 188, 255},
       "shangcheng_dikuang_301",
       "taizi_zhuangshi_202",
       "taizi_zhuangshi_203",
       "taizi_zhuangshi_201"},
      {{113, 65, 206},
       {203, 136, 255},
       "shangcheng_dikuang_302",
       "taizi_zhuangshi_302",
       "taizi_zhuangshi_303",
       "taizi_zhuangshi_301"},
      {{212, 138, 30},
       {255, 214, 51},
       "shangcheng_dikuang_303",
       "tongyong_taizi_402",
       "tongyong_taizi_403",
       "tongyong_taizi_401",
       true},
  };
  static const UnitQualityLook Unknown{{0, 0, 0, 0}, {0, 0, 0, 0}};
  // Quality is QualityLevel + 1, so Mascot is 1 and takes the first look, Epic is 4 and takes the
  // last. Both tables are static because a reference leaves the method.
  return Quality >= 1 && Quality <= 4 ? Looks[Quality - 1] : Unknown;
}

}  // namespace game
