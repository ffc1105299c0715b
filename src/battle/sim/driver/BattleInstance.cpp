/*
 * Holds the state of one battle: its flags and difficulty, its clock, its script and what the
 * player has picked up. The constructor reads the row once; OnStartGame then resets the clock and
 * starts the script, and OnDecided stops the clock. OnRevive goes through OnStartGame again,
 * saving what must survive it. Pickups are found by the uuid of a card but counted by the id of
 * the item behind it.
 */
#include "battle/sim/driver/BattleInstance.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/io/Resources.h"
#include "engine/scene/Battle.h"
#include "engine/scene/Template.h"
#include "foundation/TimeUtils.h"
#include "model/DataManager.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "model/UnitInventoryItem.h"

namespace game {

BattleFlag FlagForNoPickup(PickupType type) {
  switch (type) {
    case PickupType::Mana:
      return BattleFlag::NoManaPickups;
    case PickupType::Frenzy:
      return BattleFlag::NoFrenzyPickups;
    case PickupType::Charm:
      return BattleFlag::NoCharmPickups;
    case PickupType::Repulse:
      return BattleFlag::NoRepulsePickups;
    case PickupType::Freeze:
      return BattleFlag::NoFreezePickups;
    case PickupType::Gold:
      return BattleFlag::NoGoldPickups;
    case PickupType::Unit:
    case PickupType::UnitFragment:
      return BattleFlag::NoUnitPickups;
    case PickupType::TimeBonus:
      return BattleFlag::NoTimePickups;
    case PickupType::ScoreMult:
      return BattleFlag::NoScoreMultPickups;
    default:
      // A type that no flag can forbid is an error, so a new PickupType needs a case here before
      // it is asked about.
      throw engine::ArgumentError("Unhandled type: " + engine::NameOf(type));
  }
}

BattleInstance::BattleInstance(const BattleId& id, const AbstractBattlePrototype& row, float difficulty)
    : Id(id), Prototype(row), GuildRogueLikeBoss(dynamic_cast<const RougeGuildBossPrototype*>(&row)) {
  // Each name sets the bit at its enum value, so value 3 sets 8. An unknown name sets the bit of
  // None and raises no error.
  for (const std::string& name : row.Flags)
    m_Flags |= 1u << static_cast<int>(engine::FindEnum<BattleFlag>(name).value_or(BattleFlag::None));
  // Needs the flags, so it must stay below the loop; the flag overrides the difficulty passed in.
  Difficulty = HasFlag(BattleFlag::DifficultyMedium) ? 0.5f : difficulty;
  if (PlayerData* player = DataManager::NativePlayerData())
    for (Race race : engine::ValuesOf<Race>()) {
      int level = player->Record<UnitInventory>().GetRacialAblilityLevelCache(race);
      // Levels outside 1 to MaxRarity are left unset.
      if (level > 0 && level <= UnitInventoryItem::MaxRarity) RacialLevels.Set(race, level);
    }
}

float BattleInstance::GameDuration() const {
  // A negative m_End means undecided. Started at 10, the battle has lasted 15 at time 25; decided
  // at 30, it stays at 20.
  return static_cast<float>((m_End >= 0 ? m_End : engine::Battle::Time()) - m_Start);
}

void BattleInstance::OnStartGame() {
  IsRunning = true;
  m_Start = engine::Battle::Time();
  m_End = -1;
  PickupTimeBoost = PvpReviveTimePenalty = 0;
  Odds.ResetTimers();
  GameStartServerTime = TimeUtils::GetServerTimeMS();
  // Last, so that the script begins with the clock and the timers already reset.
  if (!Prototype.FSM.empty()) ReplaceFSM(engine::Resources::Find<engine::SceneObject>(Prototype.FSM));
}

void BattleInstance::OnDecided() {
  // Only the first decision sets the time, so OnGameOver can call this again without moving the
  // end.
  if (!IsDecided()) m_End = engine::Battle::Time();
}

void BattleInstance::OnGameOver() {
  IsRunning = false;
  OnDecided();
}

void BattleInstance::OnRevive() {
  // OnStartGame overwrites both values, so they are saved before and put back after. With a
  // penalty of 10 for each revival, the second one leaves 20, while GameDuration counts from 0
  // again.
  const int64_t start = GameStartServerTime;
  const float penalty = PvpReviveTimePenalty + GameConfig::Get().PvpScoreRevivePenalty;
  OnStartGame();
  GameStartServerTime = start;
  PvpReviveTimePenalty = penalty;
}

void BattleInstance::ReplaceFSM(const engine::SceneObject* machine) {
  Destroy(FSM);
  // Cleared at once, as a null machine ends the method here and leaves the battle without a
  // script.
  FSM = nullptr;
  if (!machine) return;
  FSM = engine::Instantiate(machine, engine::Battle::Current()->Host());
  const StageManager& stage = *StageManager::Instance();
  // The script acts for the enemy, so the stage must have its armies before this runs.
  FSM->Add<ArmyReference>()->Army = stage.EnemyArmy;
  // In battles with a script for the enemy, the player's army gets the same mind each time.
  if (!stage.PlayerAi) return;
  stage.PlayerAi->ReplaceFSM(engine::Resources::Find<engine::SceneObject>("EnemyAi/playerAi_easy"));
  // The new mind waits until something else resumes it.
  stage.PlayerAi->Pause();
}

void BattleInstance::Cleanup() {
  Destroy(FSM);
}

void BattleInstance::OnPlayerResUpgrage(int level) {
  // In milliseconds since the start: 12.5 seconds are kept as 12500.
  PlayerResUpgradeMap.Set(level, engine::TruncateToLong(GameDuration() * 1000.0));
}

void BattleInstance::IncrementPvpScoreMult(float amount) {
  const GameConfig& config = GameConfig::Get();
  // Two pickups of 1 give 3 when they stack, else 2. PvpScoreMult is asked, not the field, so a
  // multiplier that has run out counts as 1. The time starts anew either way.
  m_PvpScoreMult = (config.StackableScorePickup ? PvpScoreMult() : 1) + amount;
  m_PvpScoreMultEnd = engine::Battle::Time() + config.ScorePickupCooldown;
}

float BattleInstance::PvpScoreMult() const {
  return engine::Battle::Time() < m_PvpScoreMultEnd ? m_PvpScoreMult : 1;
}

BattleInstance::PickupItem BattleInstance::GetPickupItem(int64_t uuid, PickupType type) const {
  // Other types, and a uuid that isn't known, give an empty item.
  return type == PickupType::UnitFragment ? m_Fragments.ValueOr(uuid, {}) : PickupItem();
}

int BattleInstance::GetTotalCardsPickedUp() const {
  int total = 0;
  for (const auto& [unit, count] : PickupUnitRewards) total += count;
  for (const auto& [item, count] : PickupUnitFragmentRewards) total += count;
  return total;
}

int BattleInstance::GetRecordCount(int64_t uuid) const {
  return PickupUnitFragmentRewards.ValueOr(GetPickupItem(uuid, PickupType::UnitFragment).id, 0);
}

void BattleInstance::RecordUnitFragmentPick(int64_t uuid) {
  // Counted by item id, so two cards with the same fragment share one count.
  ++PickupUnitFragmentRewards[GetPickupItem(uuid, PickupType::UnitFragment).id];
}

bool BattleInstance::GetUnitFragmentDrop(int64_t uuid) const {
  return m_DroppedFragments.ValueOr(GetPickupItem(uuid, PickupType::UnitFragment).id, false);
}

void BattleInstance::UnitFragmentDrop(int64_t uuid, bool drop) {
  // Also by item id: the mark holds for every card with this fragment.
  m_DroppedFragments.Set(GetPickupItem(uuid, PickupType::UnitFragment).id, drop);
}

}  // namespace game
