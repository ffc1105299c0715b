/*
 * Runs the battle step by step, from the first update to the decision and a possible second try.
 * OnStep updates both armies and then asks CheckEnd whether somebody has lost. An end has two
 * stages: Decide stops the clock and the minds as soon as a tower begins to fall, and EndGame
 * settles who has won when it is gone. Moves of the player go through Play into the next step,
 * where Make records and carries them out. Events from units feed the counts and trigger both
 * stages.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/ProjectileData.h"
#include "battle/sim/AbstractBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/SkeletonRootMotion.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleRules.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/UnitReference.h"
#include "data/GameConfig.h"
#include "data/LevelCurve.h"
#include "engine/core/Clock.h"
#include "engine/core/Numbers.h"
#include "engine/fsm/Machine.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"
#include "model/UnitInventoryItem.h"

namespace game {

namespace {

void FillPot(ArmyInstance& army) {
  army.CurrentResources = static_cast<float>(std::max(army.CurrentResourceCap(), 0));
}

}  // namespace

void StageManager::OnStep() {
  // There is a stage only while there is a battle, so the first test covers CurrentBattle too.
  if (!CurrentStage || !CurrentBattle->IsRunning) return;
  float seconds = engine::Clock::FrameTime();
  // A coin decides anew in each step who acts first, so that neither army has a lasting advantage.
  // It comes from the battle's own generator: one draw more or less here would shift all later
  // ones, and recorded moves would no longer give the same battle.
  bool isPlayerFirst = engine::Battle::Random().NextDouble() < 0.5;
  (isPlayerFirst ? PlayerArmy : EnemyArmy)->Update(seconds);
  (isPlayerFirst ? EnemyArmy : PlayerArmy)->Update(seconds);
  CheckEnd();
}

// The rule of the kind goes before the clock. Without a time limit TimeLimitOf is infinite, so the
// comparison ends the check. When time is up the player has lost: either his tower falls first,
// and the end follows from its events, or the battle ends at once.
void StageManager::CheckEnd() {
  const BattleInstance& battle = *CurrentBattle;
  if (battle.IsDecided()) return;
  const auto findLoser = BattleRules::Of(battle.Id.Type).Loser;
  if (ArmyInstance* loser = findLoser ? findLoser(*this) : nullptr) return EndGame(loser);
  if (battle.GameDuration() < TimeLimitOf(battle)) return;
  if (battle.Prototype.TowerFallsAfter() > 0) return KillTower(PlayerArmy.Get());
  EndGame(PlayerArmy.Get());
}

// --- On the road ---

bool StageManager::CheckUnitBlocked(UnitInstance* unit) {
  // Walks through the opponents from the unit's side outward and stops as soon as nobody further
  // on can be in reach. If none is, it looks ahead by one step of movement, so that a fast unit
  // doesn't run into its opponent before it is stopped.
  const ArmyInstance& opponents = *OpposingArmyFor(unit->Army());
  const auto& others = opponents.UnitsByPlace();
  float x = unit->PositionX(), direction = unit->Direction();
  UnitInstance* nearest = nullptr;
  float range = unit->AttackRangeInBattle();
  // Distances are between edges, so they are negative for figures that overlap. Up to 1 of overlap
  // still counts as in reach.
  auto isInReach = [&](float distance) { return distance <= range && distance >= -1; };
  for (size_t i = 0; i < others.size(); ++i) {
    // From the unit's own side on.
    UnitInstance* other = others[direction > 0 ? i : others.size() - 1 - i];
    if (!other || !other->View() || (other->PositionX() - x) * direction <= 0) continue;
    if (!unit->InFrontAndBlockable(*other, false)) continue;
    // Remembers the first one in front for the look ahead below, even if others further on are
    // tested too.
    if (!nearest) nearest = other;
    float distance = unit->EdgeDistanceTo(*other);
    if (isInReach(distance)) return true;
    // Who stands behind that one may still be nearer, as he is larger, or has moved in this step.
    constexpr float anybody = 3, moved = 0.5f;
    // How much nearer than this one somebody behind may be. With a largest radius of 1.5 and 0.5
    // for this one, that is 1.5 - 0.5 + 0.5 = 1.5; at range 2 the search goes on up to a distance
    // of 3.5 and ends beyond it.
    float most = opponents.IsInOrder() ? opponents.LargestRadius() - other->Radius() + moved : anybody;
    if (distance <= range + most) continue;
    // The search is about to end early, so the tower, which may not have had its turn, is asked by
    // itself.
    const UnitInstance* tower = opponents.IsInOrder() ? opponents.TowerUnit() : nullptr;
    if (tower && unit->InFrontAndBlockable(*tower, false) && isInReach(unit->EdgeDistanceTo(*tower)))
      return true;
    break;
  }
  if (!nearest) return false;
  float next = unit->MoveSpeed() * engine::Clock::FrameTime();
  // This measures between positions, not edges. With range 2 and a step of 0.1, an opponent at
  // 2.05 stops the unit, since 1.95 is below the range; one at 2.2 doesn't yet.
  if (std::abs(nearest->PositionX() - x) - next >= range) return false;
  // The unit is moved up to its opponent only if neither may be passed and both move in the same
  // way. Otherwise it stops where it is.
  if (!unit->IsPassingAllowed() && !nearest->IsPassingAllowed() &&
      unit->Prototype->MovementType == nearest->Prototype->MovementType)
    unit->WarpToPosition(*nearest);
  return true;
}

// Without a stage every place counts as inside. Both borders belong to it.
bool StageManager::InsideStage(float x) const {
  if (!CurrentStage) return true;
  engine::Rect bounds = CurrentStage->Bounds();
  return x >= bounds.X && x <= bounds.X + bounds.Width;
}

// --- The end ---

void StageManager::KillTower(ArmyInstance* army) {
  UnitInstance* tower = army ? army->TowerUnit() : nullptr;
  if (!tower || tower->Life() <= 0) return;
  tower->LastHitBy = nullptr;
  tower->SetLife(0);
  tower->SendLogicEvent("DEAD");
  EventManager::ForceEvent(UnitDeadEvent{tower});
}

void StageManager::Decide(ArmyInstance& losingArmy) {
  CurrentBattle->OnDecided();
  // OnUnitDestroyed reads this: once one army is dead, the fall of the other's tower no longer
  // decides anything.
  losingArmy.Dead = true;
  for (const auto& mind : {EnemyAi, PlayerAi})
    if (mind) mind->Pause();
  if (CurrentBattle->FSM) CurrentBattle->FSM->SetActive(false);
  // A tower that has just fallen has no life left, so it is not among these and keeps the course
  // of its own fall.
  for (UnitInstance* unit : losingArmy.FindUnits([](const UnitInstance& unit) { return unit.Life() > 0; })) {
    // With nobody named as the last to strike, units that give up don't count as kills of the
    // player's units.
    unit->LastHitBy = nullptr;
    unit->SetLife(0);
    if (unit->LogicFSM) unit->LogicFSM->Send("GAME_OVER_LOSE");
  }
}

// May be called from several places, by the clock, a fallen tower or a player who gives up, and
// does nothing unless the battle runs. Decide comes first, so that the losing units are without
// life before the winners celebrate.
void StageManager::EndGame(ArmyInstance* losingArmy) {
  if (!losingArmy || !CurrentBattle || !CurrentBattle->IsRunning) return;
  Decide(*losingArmy);
  ArmyInstance* winner = OpposingArmyFor(losingArmy);
  for (UnitInstance* unit : winner->FindUnits([](const UnitInstance& unit) { return unit.Life() > 0; })) {
    if (unit->AnimFSM) unit->AnimFSM->Send("CELEBRATE");
    if (unit->LogicFSM) unit->LogicFSM->Send("GAME_OVER_WIN");
  }
  EnemyArmy->OnGameOver();
  PlayerArmy->OnGameOver();
  // Has to be set before the event is made, which carries its value.
  CurrentBattle->Win = winner == PlayerArmy.Get();
  CurrentBattle->OnGameOver();
  EventManager::QueueEvent(GameEndedEvent{&CurrentBattle->Prototype, CurrentBattle->Win});
}

// --- What is told of the battle ---

// Runs on the body of the fallen tower. If the player buys another try meanwhile, the tower gets a new body,
// and this ends with the old one.
static engine::Routine EndAfterAMoment(ArmyInstance* losingArmy) {
  constexpr float moment = 0.5f;
  co_await engine::Seconds(moment);
  StageManager::Instance()->EndGame(losingArmy);
}

// Comes when a unit is gone, while OnUnitDead comes when it begins to fall. Here the battle ends
// if the unit was the deciding tower; then the player's losses are counted, or an enemy's pickups
// are rolled and the kill is credited.
void StageManager::OnUnitDestroyed(const UnitDestroyedEvent& event) {
  UnitInstance* unit = event.Unit;
  if (!CurrentBattle || !unit->Army()) return;
  ArmyInstance* army = unit->Army();
  // The tower that begins to fall first decides. A boss has no tower whose fall could.
  bool isDeciding = unit->Prototype->UnitType == UnitType::Tower && !OpposingArmyFor(army)->Dead &&
                    (CurrentBattle->Id.Type != BattleType::Boss || army->IsPlayer);
  // In the story the end comes half a second later, so that the player sees his tower fall.
  if (isDeciding && army->IsPlayer && CurrentBattle->Id.Type == BattleType::Story && unit->View())
    unit->View()->Get<UnitReference>()->StartRoutine(EndAfterAMoment(army));
  else if (isDeciding)
    EndGame(army);
  if (army->IsPlayer) {
    ++CurrentBattle->PlayerUnitDeathCountMap[unit->Prototype];
  } else {
    unit->RollForPickups();
    if (unit->LastHitBy) ++CurrentBattle->PlayerUnitKillCountMap[unit->LastHitBy->Prototype];
  }
}

void StageManager::OnUnitDead(const UnitDeadEvent& event) {
  if (!CurrentBattle || !event.Unit->Army()) return;
  // The battle is decided as soon as a tower begins to fall: no units come any more, and the other tower
  // can't be hurt.
  if (event.Unit->Prototype->UnitType == UnitType::Tower && !CurrentBattle->IsDecided())
    Decide(*event.Unit->Army());
  // Counts each fallen enemy, whoever struck him, while PlayerUnitKillCountMap needs a last
  // striker.
  if (!event.Unit->Army()->IsPlayer) ++CurrentBattle->UnitKilledCountMap[event.Unit->Prototype];
}

void StageManager::OnUnitSpawned(const UnitSpawnedEvent& event) {
  if (CurrentBattle && event.Unit->Army() && event.Unit->Army()->IsPlayer)
    ++CurrentBattle->PlayerUnitSpwanMap[event.Unit->Prototype];
}

void StageManager::OnManaUpgraded(const ManaUpgradedEvent& event) {
  if (CurrentBattle && event.Army->IsPlayer) CurrentBattle->OnPlayerResUpgrage(event.Level);
}

void StageManager::OnDamage(const DamageStatisticEvent& event) {
  const DamageInstance& damage = event.Damage;
  if (!CurrentBattle || !damage.Attacker || !damage.Attacker->Army()) return;
  bool isPlayers = damage.Attacker->Army()->IsPlayer;
  // Fractions are dropped towards zero: 12.9 counts as 12, and a healing of -0.4 counts as
  // nothing.
  const int64_t lost = engine::TruncateToLong(event.Lost);
  if (!isPlayers && lost > 0) CurrentBattle->PlayerUnitTakenCountMap[damage.Target->Prototype] += lost;
  // Healing arrives as a negative loss, so -30 adds 30 here.
  if (isPlayers && lost < 0) CurrentBattle->PlayerUnitHealCountMap[damage.Attacker->Prototype] -= lost;
  // Tests the value before truncation, so that even a healing of less than 1 is not taken for a
  // blow below.
  if (event.Lost < 0) return;
  // Of a boss battle, only what hits the boss himself counts.
  constexpr int boss = 599;
  if (isPlayers && CurrentBattle->Id.Type == BattleType::Boss &&
      damage.Target->Prototype->IntBaseUnitId != boss)
    return;
  auto& wounds = isPlayers ? CurrentBattle->PlayerUnitWoundCountMap : CurrentBattle->EnemyUnitWoundCountMap;
  wounds[damage.Attacker->Prototype] += lost;
  // The blow counts here with its full amount, while the wounds above take only what was lost: an
  // amount of 100 with a loss of 30 adds 100 here and 30 there.
  if (isPlayers)
    CurrentBattle->PlayerUnitDamageCountMap[damage.Attacker->Prototype] +=
        engine::TruncateToLong(damage.Amount);
}

// --- Once more ---

void StageManager::ReStartGame(int64_t instanceId) {
  InstanceID = instanceId;
  Play(PlayerMoveKind::Restart);
}

// --- The player ---

void StageManager::Play(PlayerMoveKind kind, float value) {
  engine::Battle* battle = engine::Battle::Current();
  if (!battle) return;
  battle->Command({this, [this, kind, value] {
                     // The step is read when the command runs, not when the player asks. So the
                     // record names the step in which the move really counted.
                     Make({kind, value, engine::Battle::Current()->StepCount()});
                   }});
}

// A move carries only a float, which can't hold every 64-bit id exactly. So a card is sent as its
// place in the enemy's army, and Make looks it up there again. If no card has this id, nothing
// happens.
void StageManager::PickUp(PickupType type, int64_t uuid) {
  bool isCard = type == PickupType::Unit;
  if (!isCard && type != PickupType::UnitFragment)
    return Play(PlayerMoveKind::TakePickup, static_cast<float>(type));
  const auto& cards = EnemyArmy->UnitsDatas();
  for (size_t i = 0; i < cards.size(); ++i)
    if (cards[i]->Uuid == uuid)
      return Play(isCard ? PlayerMoveKind::TakeCard : PlayerMoveKind::PickUp, static_cast<float>(i));
}

int StageManager::GoldPickupValue() const {
  const LevelCurve* curve = LevelCurves.Find(GameConfig::Get().GoldPickupCurve);
  // Without the curve that the settings name, gold is worth nothing.
  return curve ? engine::RoundToInt(curve->Eval(PlayerArmy->Prototype.TowerLevel)) : 0;
}

void StageManager::TakePickup(PickupType type) {
  switch (type) {
    case PickupType::Mana:
      return PlayerArmy->IncrementResources(static_cast<float>(GameConfig::Get().ManaPickupValue));
    case PickupType::Gold:
      CurrentBattle->PickupGoldReward += GoldPickupValue();
      return;
    case PickupType::TimeBonus:
      CurrentBattle->PickupTimeBoost += GameConfig::Get().TimePickupValue;
      return;
    case PickupType::ScoreMult:
      return CurrentBattle->IncrementPvpScoreMult(GameConfig::Get().ScorePickupValue);
    case PickupType::Frenzy:
    case PickupType::Charm:
    case PickupType::Repulse:
    case PickupType::Freeze:
      // These use a skill, which makes sense only while the battle runs; the rewards above also
      // count afterwards.
      if (CurrentBattle->IsRunning) PlayerArmy->UseSkill(type);
      return;
    default:
      return;
  }
}

// Drops moves that come before StartGame has made the minds and, once the battle is decided, all
// but pickups, revival and restart. What is dropped isn't recorded either.
void StageManager::Make(const PlayerMove& move) {
  const bool hasBegun = CurrentBattle && PlayerAi;
  if (!hasBegun) return;
  using enum PlayerMoveKind;
  bool isOver = CurrentBattle->IsDecided();
  constexpr PlayerMoveKind afterwards[] = {PickUp, TakePickup, TakeCard, Revive, Restart};
  if (isOver && std::ranges::find(afterwards, move.Kind) == std::end(afterwards)) return;
  // Looked up only when called, because Value is a place among the enemy's cards for PickUp and
  // TakeCard alone.
  auto enemyCard = [&] { return EnemyArmy->UnitsDatas()[static_cast<size_t>(move.Value)]; };
  // Recorded before it is tried, so a unit that CanSpawnUnit refuses is in the list as well.
  CurrentBattle->Moves.push_back(move);
  switch (move.Kind) {
    case SpawnUnit: {
      const UnitPrototype* unit = PlayerArmy->UnitPrototype(static_cast<int>(move.Value));
      if (PlayerArmy->CanSpawnUnit(unit)) PlayerArmy->SpawnUnit(unit, PlayerArmy->UnitLevel(unit));
      return;
    }
    case FireTower:
      PlayerArmy->FireTowerAbility(false, move.Value);
      return;
    case UpgradeMana:
      PlayerArmy->UpgradeResourceTier();
      return;
    case AutoPlayOn:
      return PlayerAi->Resume();
    case AutoPlayOff:
      return PlayerAi->Pause();
    case UseEquipSkill:
      return PlayerArmy->UseEquipSkill();
    case PickUp:
      return CurrentBattle->RecordUnitFragmentPick(enemyCard()->Uuid);
    case TakeCard:
      ++CurrentBattle->PickupUnitRewards[enemyCard()->Prototype()];
      return;
    case TakePickup:
      // Here the plain name means the enumerator that `using enum` has brought in, so the method
      // needs `this->`.
      return this->TakePickup(static_cast<PickupType>(static_cast<int>(move.Value)));
    case FillMana:
      FillPot(*PlayerArmy);
      return;
    case IgnoreCosts:
      PlayerArmy->IgnoresCosts = true;
      return;
    case IgnoreUnitCooldown:
      PlayerArmy->IgnoresCooldowns = true;
      return;
    case GiveUp:
      return EndGame(PlayerArmy.Get());
    case Cheat:
      return Do(static_cast<BattleCheat>(static_cast<int>(move.Value)), *this);
    case Revive:
    case Restart:
      // Only the event is queued here; OnPlayerRevive does the work for both kinds.
      return EventManager::QueueEvent(PlayerReviveEvent{move.Kind == Restart});
  }
}

void StageManager::OnPlayerRevive(const PlayerReviveEvent& event) {
  if (!CurrentBattle) return;
  for (ProjectileData* projectile : PoolHelper::Spawned<ProjectileData>()) projectile->CleanUp();
  CurrentBattle->OnRevive();
  if (event.IsRestart) {
    // Assigns only the base part of the battle, so the counts are emptied while its moves and what
    // was picked up stay.
    static_cast<BattleCounts&>(*CurrentBattle) = {};
    for (ArmyInstance* army : {EnemyArmy.Get(), PlayerArmy.Get()}) {
      army->StartOver();
      FillPot(*army);
    }
  } else {
    RevivePlayer();
  }
  // Takes back what Decide has stopped, except for PlayerAi, which waits for an AutoPlayOn move.
  if (EnemyAi) EnemyAi->Resume();
  if (CurrentBattle->FSM) CurrentBattle->FSM->SetActive(true);
}

// His tower stands again, but what he has used up stays so.
void StageManager::RevivePlayer() {
  const UnitInstance* tower = PlayerArmy->TowerUnit();
  // Both values are copied before OnRevive, after which TowerUnit is asked again, as the army may
  // have another tower by then. If there was none, the cooldown counts from now and the ability
  // costs as at first.
  const double lastAttack = tower ? tower->LastAttack : engine::Battle::Time();
  const int abilityCost = tower ? tower->AbilityCostIndex : 0;
  EnemyArmy->OnRevive(false);
  EnemyArmy->SetResourceTier(0);
  PlayerArmy->OnRevive(true);
  const auto& revive = GameConfig::Get().Revive;
  if (UnitInstance* revived = PlayerArmy->TowerUnit()) {
    // Unless the settings grant a fresh cooldown, the new tower goes on waiting from the last shot
    // of the old one.
    revived->LastAttack = revive.CooldownPlayerTower ? UnitInstance::LongAgo : lastAttack;
    revived->AbilityCostIndex = abilityCost;
  }
  if (revive.RefillPlayerMana) FillPot(*PlayerArmy);
  if (revive.ResetCooldownSpawnUnits) PlayerArmy->ResetAllUnitCooldowns();
}

}  // namespace game
