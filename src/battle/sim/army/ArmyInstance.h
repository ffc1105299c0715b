#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "battle/sim/ArmyPrototype.h"
#include "battle/sim/UnitEnums.h"
#include "engine/core/Callback.h"
#include "engine/core/FunctionRef.h"
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Routine.h"
#include "engine/fsm/Parameter.h"

namespace engine {
class SceneObject;
}

namespace game {

class AbilityLogic;
class ArmyBonus;
class EnemyAiInstance;
class PlayerArmy;
class UnitInstance;
class UnitInventoryItem;
enum class PickupType : int;
enum class PlayerMoveKind : int;
struct DamageInstance;
struct EquipData;
struct EquipSkillPrototype;
struct RelicSuitData;
struct ResourceRatePrototype;
struct UnitPrototype;

ENUM(GUILD_TECH_EFFECT_TYPE, START_ENERGY = 1, COMMON_CD, EXTRA_GUILD_GOLD, BOSS_BATTLE_EXTRA_DAMAGE,
     BOSS_BATTLE_REDUCE_DAMAGE, BOSS_BATTLE_CRITICAL_RATE, BOSS_BATTLE_TENACITY, BOSS_BATTLE_CRITICAL_DAMAGE,
     GUILD_SHOP_DISCOUNT, PVP_BATTLE_EXTRA_DAMAGE, PVP_BATTLE_REDUCE_DAMAGE, PVP_BATTLE_CRITICAL_RATE,
     PVP_BATTLE_TENACITY, PVP_BATTLE_CRITICAL_DAMAGE, GUILD_SHIP_TRADE_DISCOUNT);

// What stands by an army in a battle, beside its cards.
struct ArmySupport {
  struct Help {
    int Id;
    int Number;  // its level, or how often it counts
  };
  std::vector<Help> Auras, GuildTechs, GvGBuffs, BattleBuffs;
  engine::OrderedMap<int, std::shared_ptr<RelicSuitData>> Relics;  // by race
  std::vector<int> Environment;                                    // buffs of the place
};

struct SpawnOptions {
  bool IgnoreCost = false;
  bool ResetCooldown = true;                                // its wait begins
  const engine::fsm::VariableEntries* SpawnVars = nullptr;  // for what it does on its arrival
};

// One side of a battle: its cards, its units on the road, its mana. The player's stands on the left.
// Its functions lie in a .cpp for each heading.
class ArmyInstance final : public engine::Counted {
  using Row = const game::UnitPrototype*;
  using Card = std::shared_ptr<UnitInventoryItem>;

 public:
  // For the simulator, and to be shown.
  ArmyInstance(const ArmyPrototype& design, bool isPlayer);
  // `maxCount` soldiers can be called at a time.
  ArmyInstance(const PlayerArmy& formation, bool isPlayer, ArmySupport support = {}, int maxCount = 4);

  const bool IsPlayer;
  const bool Flip;  // it marches to the left
  bool Dead = false;
  engine::Pin<EnemyAiInstance> Ai;  // none while nobody but the player decides
  ArmyInstance* OppositeArmy() const;
  // The end: its units go, and whatever refers back to it.
  void Cleanup();

  // --- Cards: ArmyInstance.cpp ---
  // All that it consists of; the ids are those of the rows.
  ArmyPrototype Prototype;
  const std::vector<Card>& UnitsDatas() const { return m_Cards; }  // none for the simulator's armies
  const std::vector<Card>& SoldiersDatas() const { return m_Soldiers; }
  // The soldiers by place; behind the last one stands the hero. None for a free place.
  int SlotCount() const { return static_cast<int>(m_SlotRows.size()); }
  Row UnitPrototype(int index) const;
  Row HeroPrototype() const { return m_HeroRow; }
  Row TowerPrototype() const { return m_TowerRow; }
  int GetIndexOfUnit(Row unit) const;  // -1 when it is not in the army
  bool IsHasUnitPrototype(Row unit) const { return unit == m_TowerRow || GetIndexOfUnit(unit) >= 0; }
  int UnitLevel(int index) const;
  int UnitLevel(Row unit) const;
  Card GetUnitInventoryItemByProto(Row unit) const;  // or none
  int64_t UnitUuid(Row unit) const;                  // of its card; 0 without one
  Row GetUnitPrototype(int heroNumber) const;        // of its heroes, where there are several
  // Loads what the army will need to be seen: one card a frame.
  engine::Routine PrecacheVisuals();

  // In battles with more soldiers than places, each one called makes room for another.
  const engine::OrderedMap<int, int>& InUseIDs() const { return m_InUseIDs; }  // places to soldiers
  const std::vector<Card>& AllSoliders() const { return m_RotatingSoldiers; }
  Card GetOneNewMinion(const UnitInventoryItem& oldUnit, int oldIndex);

  // --- Units: ArmySpawning.cpp ---
  const std::vector<engine::Ref<UnitInstance>>& Units() const { return m_Units; }  // in the order they came
  // From left to right, for those who ask who is near.
  const std::vector<engine::Ref<UnitInstance>>& UnitsByPlace() const { return m_UnitsByPlace; }
  // False in a step in which a unit was added: it stands at the end of the list until the next one.
  bool IsInOrder() const { return m_IsInOrder; }
  // That any of its soldiers and heroes has had. Only towers are larger.
  float LargestRadius() const { return m_LargestRadius; }
  UnitInstance* TowerUnit() const;  // or none
  engine::Ref<engine::SceneObject> UnitParent;
  engine::Vector2 SpawnLocation{0};  // of the tower
  int SpawnCost(Row unit) const;
  bool CanAffordUnit(Row unit, float inSeconds = 0) const;
  bool CanSpawnUnit(Row unit, float inSeconds = 0) const;  // its wait is over, too

  // None when it can't be paid.
  UnitInstance* SpawnUnit(Row unit, int level, const SpawnOptions& options = {});
  UnitInstance* SpawnUnit(int index) { return SpawnUnit(UnitPrototype(index), UnitLevel(index)); }
  UnitInstance* SpawnUnitFree(int index);
  UnitInstance* SpawnHero(const SpawnOptions& options = {});
  UnitInstance* SpawnTower();
  std::vector<engine::Ref<AbilityLogic>> OnSpawnAbilities;  // used on each unit that comes
  // For the simulator: how often special abilities succeed, whatever the rows say. Below 0 the rows count.
  float SpceialChanceOverride = -1;
  // Charmed, or bought: it fights on for this army.
  void MoveToThisArmy(UnitInstance* unit);

  bool CanAffordTowerAbility(float inSeconds = 0) const;
  bool CanFireTowerAbility(float inSeconds = 0) const;
  bool FireTowerAbility(bool ignoreCost, float targetPosX);
  bool HasFiredTower = false;  // in this battle

  void OnStartGame();
  void Update(float seconds);  // once in each step
  void OnGameOver();
  void OnRevive(bool resetTower);
  void StartOver();  // as if nothing had been used yet
  // Those who have walked off the end of the road.
  int HeroCount = 0, UnitCount = 0;

  bool IgnoresCosts = false, IgnoresCooldowns = false;  // of a developer who tries something

  // --- Mana: ArmyMana.cpp ---
  const ResourceRatePrototype* ResourceRate = nullptr;  // its pots; without them there is no mana
  float CurrentResources = 0;
  float SecondsWithFullPot = 0;  // in this battle; what came meanwhile was lost
  int CurrentResourceIndex = 0;  // the pot that it has
  void SetResourceTier(int index);
  bool ResourceGenerationEnabled = true;
  float ResourceRateOf(int pot) const;  // in a second, with all that helps and hinders
  float CurrentResourceRate() const { return ResourceRateOf(CurrentResourceIndex); }
  int CurrentResourceCap() const;  // -1 without pots
  float CurrentResourceFillRatio() const;
  void IncrementResources(float mana);
  // By `costScale`, if it is not negative. -1 behind the last pot.
  int GetNextResourceIndexCost(float costScale = -1) const;
  bool IsResourceFullyUpgraded() const { return GetNextResourceIndexCost() < 0; }
  bool CanAffordResourceUpgrade(float costScale = -1, float inSeconds = 0) const;
  bool UpgradeResourceTier(float costScale = -1);
  float CalcFutureResourceValue(float inSeconds, bool clamp = true) const;
  float CalcTimeForResource(float mana) const;
  float CalcTimeToResourceUpgrade(float costScale = -1) const;
  // From relics and buffs: on its own income, and on the opponent's.
  float ResourceRelicRate = 0, EnemyResourceRelicRate = 0;

  // --- Waits between two units of a kind: ArmyCooldowns.cpp ---
  float GetCoolDown(Row unit) const;  // as long as the row and the army say
  float GetCooldownDuration(Row unit) const;
  float GetCooldownRemaining(Row unit) const;
  bool IsUnitReady(Row unit) const;
  void AddCooldownPenalty(Row unit, float seconds) { m_Cooldowns[unit].Penalty += seconds; }
  void SetCooldownPenalty(Row unit, float seconds) { m_Cooldowns[unit].Penalty = seconds; }
  void TryAddUnitCoolDownModify(Row unit, int thousandths) { m_Cooldowns[unit].Modifier += thousandths; }
  void ResetUnitCooldown(Row unit);
  void ResetAllUnitCooldowns();
  void SubtractFromUnitCooldown(Row unit, float seconds);

  // --- Modes and questions: ArmyModes.cpp ---
  bool Frenzied = false;
  bool StartFrenzyMode(float durationMultiplier, int level);
  // For so many seconds, on all units or on one.
  bool StartFrenzyModeNew(float seconds, int level, UnitInstance* only = nullptr);
  bool ReleaseFrenzyMode();
  bool Overclocked = false;
  bool StartOverclock(float seconds, float manaRate, float cooldownRate, int level);
  bool EndOverclockMode();

  using Test = engine::FunctionRef<bool(const UnitInstance&)>;
  std::vector<UnitInstance*> FindUnits(Test test) const;
  int CalcUnitCount(Test test) const;
  int CalcUnitCount(const std::string& id) const;
  int GetAliveUnitsCount() const;
  int CalcUnitPrototypeCount(engine::FunctionRef<bool(const game::UnitPrototype&)> test, bool includeHero,
                             bool includeTower) const;
  float CalcUnitsTotalHealth() const;  // without the tower
  float CalcUnitsTotalHealth(Test test) const;
  float CalcUnitTotalHealth(const std::string& id) const;
  std::vector<Row> GetAffordableUnits(float inSeconds) const;  // the hero first
  bool CanAffordAnyUnit(bool respectCooldown, float inSeconds) const;
  bool IsEnergyEmpty() const;  // not even its cheapest card can be paid
  bool IsUnitAllDead() const;  // the tower doesn't count

  // --- What stands by it: ArmyBonuses.cpp ---
  const ArmySupport& Support() const { return m_Support; }
  std::shared_ptr<EquipData> GetEquipData(const game::UnitPrototype& unit) const;  // or none
  std::vector<const EquipSkillPrototype*> GetUnitAllEquipSkills(const game::UnitPrototype& unit) const;
  int GetAllTechParamByType(GUILD_TECH_EFFECT_TYPE type) const;
  // As a rate or in seconds, but mana to begin with in full.
  float GetTechBattleParamByType(GUILD_TECH_EFFECT_TYPE type) const;
  int GetRelicDamageAdd(const DamageInstance& damage) const;  // thousandths
  // By a share of their life. All units, or one.
  void HealAllUnit(int thousandths, UnitInstance* only = nullptr);
  void ShieldAllUnit(int thousandths, UnitInstance* only = nullptr);

  // --- Skills that reach a whole army: ArmySkills.cpp ---
  // What the equipment of its tower can do, once in a battle. None when there is nothing, or it was done.
  std::optional<PickupType> EquipSkill() const;
  void UseEquipSkill();
  // Frenzy for itself, or one that falls upon its opponent.
  void UseSkill(PickupType skill);
  // An opponent's skill from "battle/skills" falls upon this army. With `seconds` it lasts so long.
  void SufferSkill(const std::string& name, float seconds = 0);

 private:
  ~ArmyInstance() override;

  struct Cooldown {
    std::optional<double> Start;
    float Duration = 0;  // of the present one; it follows the army's factors smoothly
    float Penalty = 0;   // seconds
    int Modifier = 0;    // thousandths
  };

  void Init();
  void InitMinionRotation();
  UnitInstance* CreateUnit(Row unit, int level, const SpawnOptions& options);
  void Join(UnitInstance* unit);
  void PlaceUnit(UnitInstance* unit);
  void ApplyBattleBuffTable(UnitInstance* unit);
  void ApplyArmyOnSpawnAbilities(UnitInstance* unit);
  void TellBonuses(UnitInstance* unit);
  void TellAutoPlay(PlayerMoveKind kind, float value = 0) const;
  void CleanUnits();
  void SortUnits();

  void EarnMana(float seconds);
  void UpdateHacks(float seconds);
  float CalcCooldownDurationRaw(Row unit) const;
  void UpdateCooldownDurations(float seconds);
  void StartCooldown(Row unit);
  void DefendTower();
  void ApplyFrenzyModeToUnit(UnitInstance* unit);
  void ApplyOverclockSpecialToUnit(UnitInstance* unit);

  std::vector<Card> m_Cards, m_Soldiers;
  Row m_HeroRow = nullptr, m_TowerRow = nullptr;
  std::vector<Row> m_SlotRows;
  std::vector<Card> m_RotatingSoldiers;
  std::vector<int> m_Reserve;
  engine::OrderedMap<int, int> m_InUseIDs;

  std::vector<engine::Ref<UnitInstance>> m_Units, m_UnitsByPlace;
  bool m_IsInOrder = true;
  float m_LargestRadius = 0;
  mutable engine::Ref<UnitInstance> m_Tower;

  float m_ManaHackFactor = 1, m_CooldownHackFactor = 1;          // for developers
  float m_ManaBattleFactor = 1, m_HeroCooldownBattleFactor = 1;  // from the flags of the battle
  float m_OverclockManaRate = 1, m_OverclockCooldownRate = 1;
  float m_MinUnitCost = 1000;
  engine::OrderedMap<Row, Cooldown> m_Cooldowns;
  Row m_LastSummoned = nullptr;  // where all cards share one wait

  int m_FrenzyLevel = 1, m_OverclockLevel = 1;
  double m_FrenzyEnd = 0, m_OverclockEnd = 0;

  ArmySupport m_Support;
  std::vector<std::unique_ptr<const ArmyBonus>> m_Bonuses;
  int m_SpawnChain = 0;  // of units that bring others
  engine::OrderedMap<int, std::shared_ptr<EquipData>> m_Equips;
  bool m_IsEquipSkillUsed = false;
};

}  // namespace game
