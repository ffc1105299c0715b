#include "battle/sim/UnitPrototype.h"

#include "data/DataTableManager.h"
#include "data/LevelCurve.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "startup/GameManager.h"

namespace game {

namespace {

float FactorOf(const std::string& curve, int level) {
  const LevelCurve* factors = GameManager::DataTableManager()->GetLevelCurve(curve);
  return factors ? factors->Eval(level) : 1;
}

// A list has commas.
bool Lists(const std::string& ids, const std::string& wanted) {
  if (ids.find(',') == std::string::npos) return ids == wanted;
  for (const std::string& id : engine::Split(ids, ","))
    if (engine::Trim(id) == wanted) return true;
  return false;
}

// As the rows of the prices call it.
std::string CostKind(UnitType type) {
  return type == UnitType::Unit ? "Minion" : engine::NameOf(type);
}

}  // namespace

// Whoever has no role that we know stands in front.
UnitRole UnitPrototype::RoleOf(const std::string& name) {
  auto role = engine::FindEnum<game::UnitRole>(name);
  return role && engine::IsDefined(*role) ? *role : game::UnitRole::Tank;
}

float UnitPrototype::DPS(int level) const {
  return BaseDPS * FactorOf(DPSLevelCurve, level);
}

float UnitPrototype::AttackDamage(int level) const {
  return DPS(level) * BaseAttackRate;
}

float UnitPrototype::Life(int level) const {
  return FactorOf(LifeLevelCurve, level) * static_cast<float>(BaseLife);
}

float UnitPrototype::Shields(int level) const {
  return FactorOf(ShieldLevelCurve, level) * static_cast<float>(BaseShields);
}

bool UnitPrototype::Matches(UnitSelectorType selector, const std::string& selectorId) const {
  const bool isTower = UnitType == game::UnitType::Tower;
  switch (selector) {
    case UnitSelectorType::AnyUnit:
      return true;
    case UnitSelectorType::AnyUnlockedUnit: {
      PlayerData* player = DataManager::NativePlayerData();
      auto card = player ? player->Record<UnitInventory>().FindUnit(BaseUnitId()) : nullptr;
      return card && !card->CardLocked;
    }
    case UnitSelectorType::Race:
      return engine::NameOf(Race) == selectorId;
    case UnitSelectorType::CreatureOfRace:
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
      return Lists(selectorId, BaseUnitId());
    case UnitSelectorType::UnitById:
      return Lists(selectorId, Id);
  }
  throw engine::OutOfRange("Unhandled select type: " + engine::NameOf(selector));
}

const EscalatingCost* UnitPrototype::EvolveCost() const {
  return GameManager::DataTableManager()->GetUnitCost("Evolve " + CostKind(UnitType));
}

const EscalatingCost* UnitPrototype::UpgradeCost() const {
  return GameManager::DataTableManager()->GetUnitCost("Upgrade" + CostKind(UnitType));
}

}  // namespace game
