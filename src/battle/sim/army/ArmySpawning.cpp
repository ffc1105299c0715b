/*
 * Brings units into the battle, takes their price, keeps the lists of those on the road and leads
 * the army through its course. SpawnUnit checks and pays, lets CreateUnit build and place the
 * unit, then adds the buffs of running modes and the army's abilities; SpawnTower calls CreateUnit
 * directly and so skips payment and modes. Join enters a unit in m_Units, by arrival, and in
 * m_UnitsByPlace, which SortUnits puts in order. Update cleans and sorts first, then earns mana,
 * advances the waits and ends modes that have run out.
 */
#include "battle/actions/AbilityLogic.h"
#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyBonus.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleInstance.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/UnitFactory.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "data/GameConfig.h"
#include "engine/scene/Battle.h"
#include "engine/skeleton/Skeleton.h"
#include "engine/skeleton/SkeletonAnimation.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "model/UnitInventoryItem.h"

namespace game {

UnitInstance* ArmyInstance::TowerUnit() const {
  // The tower found last is remembered; once that reference is empty, the list is searched again,
  // so a tower built later is found.
  if (m_Tower) return m_Tower;
  for (const auto& unit : m_Units)
    if (unit && unit->Prototype->UnitType == UnitType::Tower) return m_Tower = unit;
  return nullptr;
}

// --- Calling them ---

int ArmyInstance::SpawnCost(Row unit) const {
  if (IgnoresCosts) return 0;
  // A hero costs what its row says. A soldier costs what its card says, or its row where the army
  // has no cards.
  Card card = unit->UnitType == UnitType::Hero ? nullptr : GetUnitInventoryItemByProto(unit);
  return card ? card->FinalCost : unit->BaseSpawnCost;
}

bool ArmyInstance::CanAffordUnit(Row unit, float inSeconds) const {
  // The forecast stops at the pot's cap, so waiting doesn't help with a unit that costs more: 120
  // can't be reached with a cap of 100.
  return unit && CalcFutureResourceValue(inSeconds) >= static_cast<float>(SpawnCost(unit));
}

bool ArmyInstance::CanSpawnUnit(Row unit, float inSeconds) const {
  return CanAffordUnit(unit, inSeconds) && GetCooldownRemaining(unit) <= inSeconds;
}

UnitInstance* ArmyInstance::SpawnUnit(Row row, int level, const SpawnOptions& options) {
  if (!row) {
    LoggerHelper::Error("Missing unit prototype!");
    return nullptr;
  }
  float cost = options.IgnoreCost ? 0 : static_cast<float>(SpawnCost(row));
  if (CurrentResources < cost) return nullptr;
  UnitInstance* unit = CreateUnit(row, level, options);
  if (!unit) return nullptr;
  // Paid only now, so that a unit that couldn't be created costs nothing.
  CurrentResources -= cost;
  if (Frenzied) ApplyFrenzyModeToUnit(unit);
  const UnitInstance* tower = TowerUnit();
  // The random number is drawn last, only when overclocked and with a tower. Drawing it earlier
  // would shift the sequence for whatever draws from it next.
  if (Overclocked && tower && engine::Battle::Random().NextFloat() <= tower->SpecialChance())
    ApplyOverclockSpecialToUnit(unit);
  ApplyArmyOnSpawnAbilities(unit);
  // Free units end here: they are not reported as a move and don't make their card give way to
  // another.
  if (options.IgnoreCost) return unit;
  const int place = GetIndexOfUnit(row);
  TellAutoPlay(PlayerMoveKind::SpawnUnit, static_cast<float>(place));
  if (m_InUseIDs.Contains(place)) GetOneNewMinion(*GetUnitInventoryItemByProto(row), place);
  return unit;
}

void ArmyInstance::TellAutoPlay(PlayerMoveKind kind, float value) const {
  // Moves of the opponent's AI send no event, nor do the player's own while the AI is switched
  // off.
  if (IsPlayer && Ai && Ai->Enable()) EventManager::QueueEvent(AutoPlayEvent{kind, value});
}

UnitInstance* ArmyInstance::SpawnUnitFree(int index) {
  return SpawnUnit(UnitPrototype(index), UnitLevel(index), {.IgnoreCost = true, .ResetCooldown = false});
}

UnitInstance* ArmyInstance::SpawnHero(const SpawnOptions& options) {
  return m_HeroRow ? SpawnUnit(m_HeroRow, UnitLevel(SlotCount()), options) : nullptr;
}

UnitInstance* ArmyInstance::SpawnTower() {
  UnitInstance* tower = m_TowerRow ? CreateUnit(m_TowerRow, Prototype.TowerLevel, {}) : nullptr;
  if (tower) tower->LastAttack = engine::Battle::Time();
  return tower;
}

UnitInstance* ArmyInstance::CreateUnit(Row row, int level, const SpawnOptions& options) {
  UnitInstance* unit = UnitFactory::CreateUnit(*row, level, this, options.SpawnVars);
  if (!unit) return nullptr;
  // Bonuses have two turns: ModifySpawn before the battle attributes are set up, and OnSpawned at
  // the very end, when the unit is listed, placed and buffed.
  for (const auto& bonus : m_Bonuses) bonus->ModifySpawn(*unit);
  unit->InitAllBattleAttr();
  // Joining comes before placing, so that a new tower finds itself through TowerUnit and is
  // neither moved to a door nor warped.
  Join(unit);
  PlaceUnit(unit);
  ApplyBattleBuffTable(unit);
  // The duration is renewed for free units, too; only the start of the wait depends on the
  // options.
  m_Cooldowns[row].Duration = CalcCooldownDurationRaw(row);
  if (options.ResetCooldown) StartCooldown(row);
  EventManager::QueueEvent(UnitSpawnedEvent{unit});
  TellBonuses(unit);
  return unit;
}

void ArmyInstance::Join(UnitInstance* unit) {
  m_Units.emplace_back(unit);
  m_UnitsByPlace.emplace_back(unit);
  m_IsInOrder = false;
  if (unit->Prototype->UnitType != UnitType::Tower)
    m_LargestRadius = std::max(m_LargestRadius, unit->Radius());
}

// Bonuses may call further units when one comes, and those again: after five in a row it ends.
void ArmyInstance::TellBonuses(UnitInstance* unit) {
  // The count is of nested calls, not of units: several units called by one bonus stand at the
  // same depth. The sixth in a chain still comes, but no bonus hears of it.
  constexpr int longest = 5;
  if (m_SpawnChain >= longest) return;
  ++m_SpawnChain;
  for (const auto& bonus : m_Bonuses) bonus->OnSpawned(*unit);
  --m_SpawnChain;
}

// It comes out of the door of its tower. Whoever stands there and lets nobody through is not walked into.
void ArmyInstance::PlaceUnit(UnitInstance* unit) {
  // Without a tower, a skeleton or the bone, this place is used as it is.
  engine::Vector2 place = SpawnLocation;
  const UnitInstance* tower = TowerUnit();
  if (unit != tower && tower && tower->SkeletonAnim) {
    engine::Skeleton& skeleton = *tower->SkeletonAnim->Skeleton();
    int door = skeleton.FindBone("Spawn_Bone");
    if (door >= 0) place += skeleton.BonePosition(door);
  }
  unit->View()->SetLocalPosition({place, 0});
  unit->BaseHeight = place.y;
  const ArmyInstance* opponent = OppositeArmy();
  if (unit == tower || !opponent) return;
  for (const auto& other : opponent->m_Units) {
    if (!other || !other->IsAliveAndViewable() || other->Buffs.HasBuff(BuffType::Nontargetable)) continue;
    // A distance of 0 or more means that the two don't overlap, and then the unit stays where it
    // is.
    if (other->IsPassingAllowed() || unit->EdgeDistanceTo(*other) >= 0) continue;
    // The first blocking opponent, by arrival, ends the search; the rest are not looked at after
    // the warp.
    return unit->WarpToZeroEdgeDistance(*other);
  }
}

void ArmyInstance::ApplyBattleBuffTable(UnitInstance* unit) {
  const BattleInstance* battle = StageManager::FindBattle();
  const auto* row = battle ? dynamic_cast<const PvEBattlePrototype*>(&battle->Prototype) : nullptr;
  if (!row) return;
  UnitFactory::ApplyBuffTable(unit, IsPlayer ? row->PlayerBuffTable : row->EnemyBuffTable);
  // A tower gets both tables, the one for all units of its side and its own.
  if (unit->Prototype->UnitType == UnitType::Tower)
    UnitFactory::ApplyBuffTable(unit, IsPlayer ? row->PlayerTowerBuffTable : row->EnemyTowerBuffTable);
}

void ArmyInstance::ApplyArmyOnSpawnAbilities(UnitInstance* unit) {
  if (OnSpawnAbilities.empty() || !unit->IsAliveAndViewable()) return;
  auto latch = engine::Make<CountDownLatch>(static_cast<int>(OnSpawnAbilities.size()));
  for (const auto& ability : OnSpawnAbilities)
    if (ability) ApplyAbility(ability, unit, latch);
}

void ArmyInstance::MoveToThisArmy(UnitInstance* unit) {
  ArmyInstance* former = unit->Army();
  if (former == this) return;
  engine::Ref<UnitInstance> moved = unit;
  auto forget = [&moved](std::vector<engine::Ref<UnitInstance>>& units) {
    std::erase_if(units, [&moved](const auto& other) { return other.IsSameAs(moved); });
  };
  forget(former->m_Units);
  forget(former->m_UnitsByPlace);
  // Only the lists change hands: no price is taken, no wait begins and no bonus is told, as would
  // happen with a new unit.
  Join(unit);
  unit->SetArmy(this);
  unit->RequestUnitAnimation(AnimationType::Idle);
  unit->ForceFlip(Flip);
  unit->RequestResumeLogicFsm();  // its brain begins anew, for the other side
}

// --- The ability of the tower ---

bool ArmyInstance::CanAffordTowerAbility(float inSeconds) const {
  const UnitInstance* tower = TowerUnit();
  return tower && CalcFutureResourceValue(inSeconds) >= static_cast<float>(tower->CurrentAbilityCost());
}

bool ArmyInstance::CanFireTowerAbility(float inSeconds) const {
  // The order matters: CanAffordTowerAbility is false without a tower, so TowerUnit() can be used
  // without a test behind it.
  return GameConfig::Get().TowerAbilitiesEnabled && CanAffordTowerAbility(inSeconds) &&
         TowerUnit()->GetAttackCooldownRemaining() <= inSeconds;
}

bool ArmyInstance::FireTowerAbility(bool ignoreCost, float targetPosX) {
  UnitInstance* tower = TowerUnit();
  if (!tower || tower->Life() <= 0 || !tower->LogicFSM) return false;
  if (!tower->IsAttackReady() && !IgnoresCooldowns) return false;
  float cost = ignoreCost ? 0 : static_cast<float>(tower->CurrentAbilityCost());
  if (CurrentResources < cost) return false;
  CurrentResources -= cost;
  HasFiredTower = true;
  // Written before the event goes out, so that the machine finds the new target when it reacts.
  if (float* target = tower->LogicFSM->FindVariable<float>("TargetPosX")) *target = targetPosX;
  tower->LastAttack = UnitInstance::LongAgo;
  tower->SendLogicEvent("FIRE!");
  TellAutoPlay(PlayerMoveKind::FireTower, targetPosX);
  return true;
}

// --- Its course ---

void ArmyInstance::OnStartGame() {
  if (UnitInstance* tower = TowerUnit()) tower->LastAttack = engine::Battle::Time();
}

void ArmyInstance::Update(float seconds) {
  CleanUnits();
  SortUnits();
  // The player decides when to use the tower's equipment; the other side uses it as soon as its
  // tower has taken damage.
  if (!IsPlayer) DefendTower();
  EarnMana(seconds);
  UpdateCooldownDurations(seconds);
  UpdateHacks(seconds);
  // Frenzy has just a flag to clear, while overclock also has rates to put back.
  if (Frenzied && m_FrenzyEnd < engine::Battle::Time()) Frenzied = false;
  if (Overclocked && m_OverclockEnd < engine::Battle::Time()) EndOverclockMode();
}

void ArmyInstance::CleanUnits() {
  const StageManager& stage = *StageManager::Instance();
  // It runs backwards, so that erasing doesn't shift the units still to be visited. One that joins
  // during UpdateUnit stands behind `i` and waits for the next step.
  for (size_t i = m_Units.size(); i-- > 0;) {
    UnitInstance* unit = m_Units[i];
    if (unit && unit->View()) {
      unit->UpdateUnit();
      UnitType type = unit->Prototype->UnitType;
      // Whoever gets past this line has left the stage: it is counted, cleaned up and erased. An
      // empty reference, or a unit without a view, is erased uncounted.
      if (type == UnitType::Tower || stage.InsideStage(unit->PositionX())) continue;
      ++(type == UnitType::Hero ? HeroCount : UnitCount);
      unit->Cleanup();
    }
    m_Units.erase(m_Units.begin() + static_cast<std::ptrdiff_t>(i));
  }
}

// They hardly change their places from one step to the next.
void ArmyInstance::SortUnits() {
  // Empty references must go first, because the comparisons below follow each one without a test.
  std::erase_if(m_UnitsByPlace, [](const auto& unit) { return !unit; });
  // An insertion sort, cheap on a list that is nearly in order: places 1, 4, 3, 6 need a single
  // swap. Units at equal places keep their order.
  for (size_t i = 1; i < m_UnitsByPlace.size(); ++i)
    for (size_t j = i; j > 0 && m_UnitsByPlace[j]->PositionX() < m_UnitsByPlace[j - 1]->PositionX(); --j)
      std::swap(m_UnitsByPlace[j], m_UnitsByPlace[j - 1]);
  m_IsInOrder = true;
}

void ArmyInstance::OnGameOver() {
  Frenzied = false;
  EndOverclockMode();
}

void ArmyInstance::OnRevive(bool resetTower) {
  Dead = false;
  // The exchange empties m_Units before the loop, so a tower that stays can be put back while the
  // old list is walked through.
  for (const auto& unit : std::exchange(m_Units, {})) {
    if (!unit) continue;
    bool stays = !resetTower && unit->Prototype->UnitType == UnitType::Tower;
    if (!stays) {
      unit->Cleanup();
      continue;
    }
    unit->LastAttack = engine::Battle::Time();
    m_Units.push_back(unit);
  }
  SortUnits();
  // The new tower joins after the sorting, so IsInOrder is false until the next one.
  if (resetTower) SpawnTower();
}

void ArmyInstance::StartOver() {
  OnGameOver();
  OnRevive(true);
  // This has to follow OnRevive, since building the new tower starts a wait for its row.
  ResetAllUnitCooldowns();
  SetResourceTier(0);
  SecondsWithFullPot = 0;
  m_IsEquipSkillUsed = HasFiredTower = false;
}

}  // namespace game
