#pragma once

#include <memory>
#include <string>

#include "battle/sim/BattleId.h"
#include "battle/sim/UnitEnums.h"
#include "battle/sim/driver/PickupOdds.h"
#include "battle/sim/driver/PlayerMove.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/SceneObject.h"

namespace game {

class UnitInstance;
struct AbstractBattlePrototype;
struct RougeGuildBossPrototype;
struct UnitPrototype;

// What a battle's row may ask for.
ENUM(BattleFlag, None, LockResourceUpgrade, UnlockResourceUpgrade, LockTowerAbility, UnlockTowerAbility,
     NoManaPickups, NoFrenzyPickups, NoCharmPickups, NoRepulsePickups, NoFreezePickups, NoCritical,
     NoGoldPickups, NoUnitPickups, NoTimePickups, NoScoreMultPickups, DifficultyMedium, NoManaIncrease,
     ManaIncreaseUp1, ManaIncreaseUp2, UnitCoolDownSpeedUp1, UnitCoolDownSpeedUp2, UnitCoolDownSpeedDown1,
     TowerCoolDownUp, ExtraSkillDropRateDouble, ExtraSkillDropRateBan, TowerSkillBan, NoUnitFragment);
BattleFlag FlagForNoPickup(PickupType type);

// What has been counted since the battle began, or began anew; most of it by kind of unit.
struct BattleCounts {
  template <class Number>
  using Counts = engine::OrderedMap<const UnitPrototype*, Number>;

  Counts<int> UnitKilledCountMap;      // enemies
  Counts<int> PlayerUnitKillCountMap;  // by the one who struck last
  Counts<int> PlayerUnitDeathCountMap;
  Counts<int> PlayerUnitSpwanMap;
  // Blows as they were dealt, whatever the targets have made of them.
  Counts<int64_t> PlayerUnitDamageCountMap;
  Counts<int64_t> PlayerUnitWoundCountMap, EnemyUnitWoundCountMap;  // life that they have taken
  Counts<int64_t> PlayerUnitHealCountMap;                           // life that they have given back
  Counts<int64_t> PlayerUnitTakenCountMap;                          // blows that they have taken
  engine::OrderedMap<int, int64_t> PlayerResUpgradeMap;  // pots, to the milliseconds until they were bought
};

// The battle that is being fought, as a whole: which one it is, whether it runs, and what has been counted.
class BattleInstance final : public engine::Counted, public BattleCounts {
 public:
  BattleInstance(const BattleId& id, const AbstractBattlePrototype& row, float difficulty);

  const BattleId Id;
  const AbstractBattlePrototype& Prototype;
  float Difficulty;  // from 0 to 1
  bool HasFlag(BattleFlag flag) const { return m_Flags >> static_cast<int>(flag) & 1; }
  bool IsPvP() const { return Id.Type == BattleType::Arena; }
  // By race, what the player's cards had reached when it began: see UnitInventory. They help both armies.
  engine::OrderedMap<Race, int> RacialLevels;

  // --- Its course ---
  bool IsRunning = false;
  bool Win = false;
  float GameDuration() const;       // seconds, until it is decided
  int64_t GameStartServerTime = 0;  // milliseconds
  void OnStartGame();
  // From the moment on in which a tower begins to fall, some seconds before the end.
  bool IsDecided() const { return m_End >= 0; }
  void OnDecided();
  void OnGameOver();
  // Its time begins anew, with some seconds lost.
  void OnRevive();
  float PvpReviveTimePenalty = 0;  // seconds that count although they haven't passed
  // The script that it follows: one machine at a time, none if its row has none.
  void ReplaceFSM(const engine::SceneObject* machine);
  engine::Ref<engine::SceneObject> FSM;
  std::vector<PlayerMove> Moves;  // of the player, so far
  void Cleanup();

  void OnPlayerResUpgrage(int level);

  // --- What was picked up ---
  struct PickupItem {
    int id = 0;
    float Probability = 0;
  };
  PickupItem GetPickupItem(int64_t uuid, PickupType type) const;
  // A card of the enemy may drop a splinter.
  void AddUnitFragment(int64_t uuid, const PickupItem& fragment) { m_Fragments.TryAdd(uuid, fragment); }
  Counts<int> PickupUnitRewards;                           // cards
  engine::OrderedMap<int, int> PickupUnitFragmentRewards;  // by item
  int PickupGoldReward = 0;
  float PickupTimeBoost = 0;  // seconds that don't count
  PickupOdds Odds;
  // For a while, each enemy who falls counts more. What comes later adds to it only if a setting says so.
  void IncrementPvpScoreMult(float amount);
  float PvpScoreMult() const;
  int GetTotalCardsPickedUp() const;  // splinters of them too
  int GetRecordCount(int64_t uuid) const;
  void RecordUnitFragmentPick(int64_t uuid);
  bool GetUnitFragmentDrop(int64_t uuid) const;
  void UnitFragmentDrop(int64_t uuid, bool drop);

  // --- Bosses of a guild: they come back, stronger each time ---
  int GuildBossLv = 1;
  int64_t GuildBossDamage = 0;
  double NextSpentCheck = 0;  // whether the player has neither mana nor units left
  int SpentChecks = 0;        // so many in a row found that
  const RougeGuildBossPrototype* const GuildRogueLikeBoss;  // or none
  int GuildRogueLikeBossLv = 1, GuildRogueLikeBossSoul = 0, GuildRogueLikeBossReaminHp = 0;
  int64_t GuildRogueLikeBossDamage = 0;

 private:
  uint32_t m_Flags = 0;
  float m_PvpScoreMult = 1;
  double m_PvpScoreMultEnd = 0;
  double m_Start = 0, m_End = 0;                        // the end is negative until it is decided
  engine::OrderedMap<int64_t, PickupItem> m_Fragments;  // by card
  engine::OrderedMap<int, bool> m_DroppedFragments;     // by item
};

}  // namespace game
