/*
 * Builds a battle, starts it and takes it down again. BuildBattle makes the engine's battle from
 * the seed together with its BattleInstance, SetArmies hangs both armies into it, BuildField loads
 * the stage and puts up towers or boss, and StartGame makes the minds and sets it going. Each of
 * these uses what the one before has set, so their order is fixed. Changes to the field are given
 * as commands and carried out by a step that follows at once.
 */
#include "battle/sim/driver/StageManager.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/actions/EnemyAiPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/RougeGuildBossPrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyReference.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/driver/BattleRules.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "model.pb.h"
#include "model/PlayerArmy.h"
#include "model/UnitInventoryItem.h"

namespace game {

MANAGER(StageManager)

// Calls OnStep in each step of the battle. It is the battle's first component, so armies act before their
// units.
class BattleStepper : public engine::Component {
 public:
  void OnUpdate() override { StageManager::Instance()->OnStep(); }
};

BattleInstance* StageManager::FindBattle() {
  StageManager* driver = Instance();
  return driver ? driver->CurrentBattle.Get() : nullptr;
}

void StageManager::OnCreate() {
  Singleton::OnCreate();
  EventManager::AddListener<&StageManager::OnUnitDestroyed>(this);
  EventManager::AddListener<&StageManager::OnUnitDead>(this);
  EventManager::AddListener<&StageManager::OnUnitSpawned>(this);
  EventManager::AddListener<&StageManager::OnManaUpgraded>(this);
  EventManager::AddListener<&StageManager::OnDamage>(this);
  EventManager::AddListener<&StageManager::OnPlayerRevive>(this);
}

// The game may begin anew, or end, in the middle of a battle.
void StageManager::OnDestroy() {
  if (CurrentBattle) Cleanup();
}

// --- Building ---

const AbstractBattlePrototype* StageManager::GetBattleConfigByBattleId(const BattleId& id) {
  return BattleRules::FindRow(id);
}

void StageManager::BuildBattle(const BattleId& id, const AbstractBattlePrototype& row, float difficulty,
                               uint64_t seed) {
  // This must come before Create: Cleanup destroys the host of whatever engine battle is current,
  // which would otherwise be the new one.
  if (CurrentBattle) Cleanup();
  Seed = seed;
  engine::Battle::Create(seed)->Host()->Add<BattleStepper>();
  // Cleanup lets go of CurrentBattle but not of LastBattle, so the result can still be read
  // afterwards.
  CurrentBattle = LastBattle = engine::Make<BattleInstance>(id, row, difficulty);
}

void StageManager::BuildBattle(const BattleId& id, int64_t instanceId,
                               const Messages<::BattleHero>& enemies) {
  const AbstractBattlePrototype* row = GetBattleConfigByBattleId(id);
  if (!row) throw engine::EngineException("there is no battle " + id.ToText());
  // The server's number is the seed too, so the same number gives the same random draws.
  BuildBattle(id, *row, 0, static_cast<uint64_t>(instanceId));
  InstanceID = instanceId;
  for (const ::BattleHero& enemy : enemies)
    CurrentBattle->AddUnitFragment(enemy.herouuid(), {enemy.debrisid(), enemy.probability()});
}

game::PlayerArmy StageManager::BuildPlayerArmyByBattleHeroes(const Messages<::BattleHero>& heroes,
                                                             int maxCount, bool forceAdd) {
  game::PlayerArmy army(0, maxCount);
  for (const ::BattleHero& hero : heroes) {
    const UnitPrototype* unit = FindUnitPrototype(Units.Find(hero.configid()), hero.star());
    if (!unit) {
      LoggerHelper::Error("the server sends a card that there isn't: " + hero.configid());
      // One unknown card is left out, and the rest of the army is still built.
      continue;
    }
    auto card = std::make_shared<UnitInventoryItem>(unit, hero.level(), hero.herouuid());
    card->SkinID = hero.skinid();
    card->SkinIDList.assign(hero.skinidlist().begin(), hero.skinidlist().end());
    card->WearEquipId = hero.wearequip().configid();
    card->WearEquipLevel = hero.wearequip().level();
    army.TryAddToArmy(card, forceAdd);
  }
  return army;
}

void StageManager::SetArmies(engine::Pin<ArmyInstance> player, engine::Pin<ArmyInstance> enemy) {
  PlayerArmy = std::move(player);
  EnemyArmy = std::move(enemy);
  // The parent hangs below the host of the engine's battle, so it goes when Cleanup destroys that
  // host. Its ArmyReference leads from the scene back to the army.
  PlayerArmy->UnitParent = AddUnitParent("PlayerUnits", PlayerArmy.Get());
  EnemyArmy->UnitParent = AddUnitParent("EnemyUnits", EnemyArmy.Get());
  if (CurrentBattle->Id.Type == BattleType::GuildBoss)
    CurrentBattle->GuildBossLv = EnemyArmy->Prototype.TowerLevel;
  if (auto setMana = BattleRules::Of(CurrentBattle->Id.Type).SetMana)
    for (const auto& army : {PlayerArmy, EnemyArmy}) setMana(CurrentBattle->Id, *army);
}

engine::SceneObject* StageManager::AddUnitParent(const char* name, ArmyInstance* army) {
  engine::SceneObject* parent = engine::SceneObject::Create(name, engine::Battle::Current()->Host());
  parent->Add<ArmyReference>()->Army = army;
  return parent;
}

// Needs both armies. Their spawn locations are set before the command below runs, as the towers
// are spawned in it. IsRunning is still false during the step at the end, so OnStep leaves the
// armies alone and only what was commanded happens.
void StageManager::BuildField() {
  CurrentStage = std::make_unique<Stage>(Stage::Load(CurrentBattle->Prototype.Stage));
  CurrentStage->BuildActiveAreas(engine::Battle::Current()->Host());
  CurWave = 0;
  PlayerArmy->SpawnLocation = CurrentStage->LeftTowerLoc;
  EnemyArmy->SpawnLocation = CurrentStage->RightTowerLoc;

  // What stands on the field belongs to the battle, so it comes in its first step.
  engine::Battle::Current()->Command({this, [this] {
                                        // The enemy's side has three cases: a boss comes as a hero
                                        // and costs nothing, an endless battle begins with nobody
                                        // there, and all others get a tower.
                                        PlayerArmy->SpawnTower();
                                        if (IsEnemyHeroTheBoss())
                                          EnemyArmy->SpawnHero({.IgnoreCost = true});
                                        else if (CurrentBattle->Id.Type != BattleType::Endless)
                                          EnemyArmy->SpawnTower();
                                      }});
  engine::Battle::Current()->Step();
}

engine::Routine StageManager::LoadGame() {
  // Both armies load their visuals before the field is built, since BuildField spawns the first
  // figures at once.
  co_await PlayerArmy->PrecacheVisuals();
  co_await EnemyArmy->PrecacheVisuals();
  BuildField();
  constexpr float settling = 0.25f;
  co_await engine::Seconds(settling);
  EventManager::QueueEvent(GameLoadedEvent{});
}

bool StageManager::IsEnemyHeroTheBoss() const {
  constexpr int hero = 2;
  const BattleInstance& battle = *CurrentBattle;
  return battle.Id.Type == BattleType::Boss ||
         (battle.GuildRogueLikeBoss && battle.GuildRogueLikeBoss->BossType == hero);
}

void StageManager::StartGame() {
  // A second call while the battle runs would start the armies again and replace both minds.
  if (CurrentBattle->IsRunning) return;
  engine::Battle::Current()->Command(
      {this, [this] {
         EnemyArmy->OnStartGame();
         PlayerArmy->OnStartGame();
         const EnemyAiPrototype* mind = EnemyAis.Find(CurrentBattle->Prototype.EnemyAi);
         auto makeMind = [&](const engine::Pin<ArmyInstance>& army) {
           return engine::Make<EnemyAiInstance>(mind, CurrentBattle.Get(), army.Get(),
                                                CurrentBattle->Difficulty);
         };
         // The player gets a mind even if he plays himself. It is paused below until an AutoPlayOn
         // move resumes it, and Make takes its presence as the sign that the battle has begun.
         PlayerAi = makeMind(PlayerArmy);
         // In a boss battle EnemyAi stays null, so whoever uses it has to test for that.
         if (CurrentBattle->Id.Type != BattleType::Boss) EnemyAi = makeMind(EnemyArmy);
         // The mind must not call the boss: he stands there from the start, and only once.
         if (EnemyAi && IsEnemyHeroTheBoss()) EnemyAi->DisableSpawnUnit(EnemyArmy->SlotCount());
         CurrentBattle->OnStartGame();
         PlayerAi->Pause();
         EventManager::QueueEvent(GameStartedEvent{CurrentBattle.Get()});
       }});
  engine::Battle::Current()->Step();
}

// Also takes down a battle that was only partly built, as armies, battle and host are tested
// first. The armies clean up while the battle and its host still exist, and the host goes last,
// because the unit parents hang below it.
void StageManager::Cleanup() {
  ReviveCostIndex = 0;
  if (PlayerArmy) PlayerArmy->Cleanup();
  if (EnemyArmy) EnemyArmy->Cleanup();
  PlayerArmy = EnemyArmy = nullptr;
  PlayerAi = EnemyAi = nullptr;
  if (CurrentBattle) CurrentBattle->Cleanup();
  CurrentBattle = nullptr;
  CurrentStage = nullptr;
  if (auto* battle = engine::Battle::Current()) Destroy(battle->Host());
}

}  // namespace game
