#pragma once

#include "battle/sim/Stage.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleInstance.h"
#include "foundation/Singleton.h"
#include "protocol/MessageList.h"

class BattleHero;

namespace game {

class EnemyAiInstance;
enum class BattleCheat : int;
enum class ResourceType : int;
struct DamageStatisticEvent;
struct ManaUpgradedEvent;
struct PlayerReviveEvent;
struct UnitDeadEvent;
struct UnitDestroyedEvent;
struct UnitSpawnedEvent;

// Drives the battle that is being fought, from its start to its end:
//   StageManager& driver = *StageManager::Instance();
//   driver.BuildBattle(id, row, 0, seed);
//   driver.SetArmies(player, enemy);
//   driver.BuildField();                 // the towers stand
//   driver.StartGame();
//   while (driver.CurrentBattle->IsRunning) engine::Battle::Current()->Step();
//   driver.Cleanup();
// Whoever shows the battle runs LoadGame instead of BuildField, and lets the frames make the steps.
class StageManager final : public Singleton<StageManager> {
 public:
  // None between battles.
  static BattleInstance* FindBattle();

  // --- Before it: StageManager.cpp ---
  void BuildBattle(const BattleId& id, const AbstractBattlePrototype& row, float difficulty, uint64_t seed);
  // As the server has started it.
  void BuildBattle(const BattleId& id, int64_t instanceId, const Messages<::BattleHero>& enemies);
  // None for a battle that the tables don't know.
  static const AbstractBattlePrototype* GetBattleConfigByBattleId(const BattleId& id);
  // With `forceAdd`, all fight as soldiers but the tower.
  static game::PlayerArmy BuildPlayerArmyByBattleHeroes(const Messages<::BattleHero>& heroes,
                                                        int maxCount = 4, bool forceAdd = false);
  void SetArmies(engine::Pin<ArmyInstance> player, engine::Pin<ArmyInstance> enemy);

  // A stage that is missing throws.
  void BuildField();
  // Builds the field with all that is seen, over some frames. Tells GameLoadedEvent.
  engine::Routine LoadGame();
  void StartGame();

  int64_t InstanceID = 0;  // the server's number of this battle
  uint64_t Seed = 0;
  engine::Pin<BattleInstance> CurrentBattle;
  engine::Pin<BattleInstance> LastBattle;  // the same, until the next one
  std::unique_ptr<Stage> CurrentStage;
  engine::Pin<ArmyInstance> PlayerArmy, EnemyArmy;  // on the left, and on the right
  engine::Pin<EnemyAiInstance> PlayerAi, EnemyAi;
  ArmyInstance* OpposingArmyFor(const ArmyInstance* army) const {
    return (army == PlayerArmy.Get() ? EnemyArmy : PlayerArmy).Get();
  }

  // --- While it runs: StageManagerFrame.cpp ---
  // Whether somebody in its way stops a unit. It may be moved right up to him.
  bool CheckUnitBlocked(UnitInstance* unit);
  // What the player wants to do: it happens in the next step, if it is possible then.
  void Play(PlayerMoveKind kind, float value = 0);
  void Cheat(BattleCheat cheat) { Play(PlayerMoveKind::Cheat, static_cast<float>(cheat)); }
  // What lies on the road, as a card of the enemy has dropped it. Also when the battle is over.
  void PickUp(PickupType type, int64_t uuid);
  int GoldPickupValue() const;
  // True also somewhat outside of the picture, where units come from.
  bool InsideStage(float x) const;
  void KillTower(ArmyInstance* army);
  void EndGame(ArmyInstance* losingArmy);
  int CurWave = 0;  // of the endless battle

  // --- After it ---
  int ReviveCostIndex = 0;  // how often it was paid for in this battle
  // From the beginning, as another battle of the server.
  void ReStartGame(int64_t instanceId);
  void Cleanup();

  void OnCreate() override;
  void OnDestroy() override;

 private:
  friend class BattleStepper;
  void OnStep();
  void Make(const PlayerMove& move);
  void TakePickup(PickupType type);
  void CheckEnd();
  // Decides the battle: the clock stops, both minds stop, and the losing army gives up.
  void Decide(ArmyInstance& losingArmy);
  void OnUnitDestroyed(const UnitDestroyedEvent& event);
  void OnUnitDead(const UnitDeadEvent& event);
  void OnUnitSpawned(const UnitSpawnedEvent& event);
  void OnManaUpgraded(const ManaUpgradedEvent& event);
  void OnDamage(const DamageStatisticEvent& event);
  void OnPlayerRevive(const PlayerReviveEvent& event);
  void RevivePlayer();

  // The enemy's hero is the boss: he is there from the start, and no tower stands behind him.
  bool IsEnemyHeroTheBoss() const;
  engine::SceneObject* AddUnitParent(const char* name, ArmyInstance* army);
};

}  // namespace game
