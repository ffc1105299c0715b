#include "battle/older/OlderBattleUtils.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"

namespace game {

using engine::Format;

namespace {

bool IsTower(const UnitInstance& unit) {
  return unit.Prototype->UnitType == UnitType::Tower;
}

float CostOf(const UnitInstance& unit) {
  return IsTower(unit) ? 0 : static_cast<float>(unit.Prototype->BaseSpawnCost);
}

std::string Frame(const UnitPrototype& row, int place, int quality) {
  return Format("touxiangkuang_kuang_{0}_{1}0{2}", place, static_cast<int>(row.UnitType), quality);
}

const EscalatingCost* FindReviveCost(bool isPvP) {
  const auto& revive = GameConfig::Get().Revive;
  return Costs.Find(isPvP ? revive.PvpCostId : revive.PveCostId);
}

}  // namespace

bool OlderAiUtils::HasAiHint(const UnitPrototype& row, const std::string& hint) {
  return std::find(row.AiHints.begin(), row.AiHints.end(), hint) != row.AiHints.end();
}

bool OlderAiUtils::ContainsMapwideDamageUnits(const Units& units) {
  return std::any_of(units.begin(), units.end(),
                     [](const UnitInstance* unit) { return HasAiHint(*unit->Prototype, "mapwide"); });
}

float OlderAiUtils::GetTotalManaCostOfUnits(const Units& units) {
  float sum = 0;
  for (const UnitInstance* unit : units) sum += CostOf(*unit);
  return sum;
}

float OlderAiUtils::GetTotalManaCostFromRemainingHealthOfUnits(const Units& units) {
  float sum = 0;
  for (const UnitInstance* unit : units)
    if (unit->MaxLife() > 0) sum += std::max(unit->Life(), 0.f) / unit->MaxLife() * CostOf(*unit);
  return sum;
}

bool OlderAiUtils::IsTowerInDanger(const ArmyInstance& army) {
  if (army.Units().size() < 2) return true;
  if (army.OppositeArmy()->Units().size() <= 1) return false;
  const UnitInstance *attacker = nullptr, *guard = nullptr;
  float direction = army.Flip ? -1 : 1;
  auto isNearer = [direction](const UnitInstance* unit, const UnitInstance* other) {
    return !other || unit->PositionX() * direction < other->PositionX() * direction;
  };
  auto counts = [](const UnitInstance& unit) {
    return unit.View() && !IsTower(unit) && !HasAiHint(*unit.Prototype, "mapwide");
  };
  for (UnitInstance* unit : army.OppositeArmy()->FindUnits(counts))
    if (isNearer(unit, attacker)) attacker = unit;
  for (UnitInstance* unit : army.FindUnits(counts))
    if (unit->Prototype->UnitRole == UnitRole::Tank && isNearer(unit, guard)) guard = unit;
  return attacker && (!guard || isNearer(attacker, guard));
}

bool OlderAiUtils::IsArmyControlledByAI(const ArmyInstance& army) {
  return army.Ai && army.Ai->FSM && army.Ai->FSM->IsActiveSelf();
}

float OlderTargetingUtils::GetAverageUnitPosition(const Units& units) {
  float sum = 0, count = 0;
  for (const auto& unit : units) {
    if (!unit || !unit->View()) continue;
    sum += unit->PositionX();
    ++count;
  }
  return count > 0 ? sum / count : 0;
}

std::string OlderUnitPrototype::QualityFrame(Row row) {
  return Frame(row, 1, row.Quality);
}

std::string OlderUnitPrototype::QualityFrame_InBag(Row row) {
  return Frame(row, 2, row.Quality);
}

std::string OlderUnitPrototype::QualityFrame_InInfo(Row row) {
  return Format("touxiangkuang_kuang_3_10{0}", row.Quality);
}

std::string OlderUnitPrototype::FrameBgGrey_InArmy(Row row) {
  return Frame(row, 1, 4);
}

std::string OlderUnitPrototype::FrameBgGrey_InBag(Row row) {
  return Frame(row, 2, 4);
}

std::string OlderUnitPrototype::HeadBg(Row row) {
  return Format("touxiang_kuang_{0}01", row.Quality);
}

bool OlderStageManager::IsGuildRogueLike() {
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->Id.IsGuildVostrel();
}

bool OlderStageManager::IsGuildRoguLike_HeroWars() {
  const BattleInstance* battle = StageManager::FindBattle();
  return battle && battle->Id.IsGuildHerosWar();
}

int OlderStageManager::GetReviveCost(bool isPvP) {
  const EscalatingCost* cost = FindReviveCost(isPvP);
  return cost ? cost->Eval(StageManager::Instance()->ReviveCostIndex) : 0;
}

ResourceType OlderStageManager::GetReviveCostCurrency(bool isPvP) {
  const EscalatingCost* cost = FindReviveCost(isPvP);
  return cost ? cost->Currency : ResourceType::none;
}

}  // namespace game
