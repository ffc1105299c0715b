#pragma once

#include <limits>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "battle/sim/UnitEnums.h"
#include "battle/sim/unit/AnimationType.h"
#include "battle/sim/unit/PassiveBuffCollection.h"
#include "engine/core/Math.h"
#include "engine/core/OrderedMap.h"
#include "engine/scene/SceneObject.h"

namespace engine {
class BoxCollider2D;
class SkeletonAnimation;
}  // namespace engine
namespace engine::fsm {
class Machine;
}

namespace game {

class AbilityLogic;
class ActiveBuff;
class ArmyInstance;
class SkeletonRootMotion;
class TargetingLogic;
class UnitInventoryItem;
enum class HeroDataKey : int;
enum class PickupType : int;
struct EquipData;
struct UnitPrototype;

ENUM(TargetingMethod, EitherSideOfUnit, BehindUnit, InFrontOfUnit);

// What one source adds to a unit when it enters the battle, as rates: 0.05 for 5 %.
struct UnitBonuses {
  float Attack = 0, HP = 0, AttackSpeed = 0, MoveSpeed = 0;
  float CritRate = 0, CriticalDamage = 0, Tenacity = 0, DamageAddition = 0, DamageReduction = 0;

  // None for an attribute that no source raises.
  float* Find(HeroDataKey attribute);
};

// How a unit's animations differ from those of its kind.
struct UnitAnimationMod {
  float BaseMoveSpeedModifier = 1;    // turns a speed on the road into one of the walking animation
  float PlaybackSpeedMultiplier = 1;  // of every animation
  float MoveXScaleMultiplier = 1;     // of the way that it walks
  bool ForceLocomotion = false;       // it walks on, whatever it plays
};

// One fighter: a tower, a hero or a soldier. It has numbers, and a body in the scene (View) whose machines
// decide what it does. The road is the x axis. Times are those of the battle's clock.
//
// UnitFactory makes units. One that is cleaned up reads as none from then on, wherever it is kept as a Ref.
class UnitInstance final : public engine::Object {
 public:
  // Without an army it only shows its numbers.
  UnitInstance(const UnitPrototype& row, int level, ArmyInstance* army);
  ~UnitInstance() override;

  const UnitPrototype* const Prototype;
  int Level;
  ArmyInstance* Army() const { return m_Army.Get(); }
  void SetArmy(ArmyInstance* army);
  // The card that it was made from, or none.
  const std::shared_ptr<UnitInventoryItem> InventoryItem;
  int64_t Uuid() const;  // of the card; 0 without one
  std::vector<int> SkinIdList;
  std::shared_ptr<EquipData> m_EquipData;
  // Who called it into the battle: then his skins count for it.
  std::string SummonParentProtoID;
  int SummonParentSkinID = 0;
  bool IsGuildRoguelikeBoss = false;

  // --- Its numbers, with all buffs: UnitInstance.cpp ---
  float Damage() const { return m_Damage; }  // of a blow
  float CritDamage() const;
  float CritOdds() const { return m_CritOdds + Buffs.Sum(BuffType::CritChance); }
  float AttackRate() const;   // seconds between two attacks
  float AttackDelay() const;  // seconds until the first blow, once there is somebody to hit
  float AttackAnimScale() const;
  float AttackRange() const { return m_AttackRange * Buffs.Product(BuffType::AttackRange); }
  float AttackRangeInBattle() const { return AttackRangeOveride >= 0 ? AttackRangeOveride : AttackRange(); }
  float AttackRangeOveride = -1;  // a reach that counts instead; below 0 there is none
  float MoveSpeed() const;        // along the road, in a second
  float Tenacity() const { return m_Tenacity + Buffs.Sum(BuffType::Tenacity); }
  float DamageAddition() const { return m_DamageAddition + Buffs.Sum(BuffType::DamageAddPercent); }
  float DamageReduction() const { return m_DamageReduction + Buffs.Sum(BuffType::DamageReducePercent); }
  // Against guild bosses and in the arena, from the technology of the guild.
  float GuildDamageAddition() const { return GuildTech.DamageAddition; }
  float GuildDamageReduction() const { return GuildTech.DamageReduction; }
  int Cost;  // mana
  float UnitWeight;
  float RacialChanceInGame;
  // Of its up to three special abilities; 0 for other places.
  float GetSpacialChanceByIndex(int index) const;
  float SpecialChance() const { return GetSpacialChanceByIndex(0); }
  // What the ability of a tower costs: more each time.
  int CurrentAbilityCost() const;
  void IncrementAbilityCost() { ++AbilityCostIndex; }
  int AbilityCostIndex = 0;

  // --- Life: UnitInstance.cpp ---
  float MaxLife() const { return m_MaxLife * Buffs.Product(BuffType::MaxLife); }
  // A fallen maximum takes life away for good.
  float Life() const { return m_Life; }
  void SetLife(float life);
  float LifeAsPercent() const;
  float DamageTaken() const { return MaxLife() - Life(); }
  float MaxShields = 0;
  float Shields() const { return m_Shields; }
  void SetShields(float shields);
  float ShieldsAsPercent() const;
  float TimeSinceDamage() const;  // endless before the first one
  engine::Ref<UnitInstance> LastHitBy;
  float LastHitDamage = 0;

  // --- Fighting: UnitCombat.cpp ---
  // It stands in the scene, and has more than half a point of life.
  bool IsAliveAndViewable() const;
  bool IsFriendTo(const UnitInstance& unit) const { return m_Army == unit.m_Army; }
  bool IsEnemyTo(const UnitInstance& unit) const { return !IsFriendTo(unit); }
  double LastAttack = 0;
  static constexpr double LongAgo = -std::numeric_limits<float>::max();
  bool IsAttackReady() const { return GetAttackCooldownRemaining() <= 0; }
  float GetAttackCooldownRemaining() const;
  // A unit that could strike at once has to wait its AttackDelay first.
  void ApplyAttackDelay();
  // When each special ability was last used; LongAgo if never.
  double GetLastSpecialAbilityProcTimeByIndex(int index) const;
  void SetLastSpecialAbilityProcTimeByIndex(int index, double time) { m_SpecialTimes[index] = time; }
  bool SpecialTrigger = false;
  // Whether an effect takes hold of it. The buffs of the type add to its chance to resist.
  bool ResistanceRoll(float defaultResistChance, BuffType type, BuffStackType stackType) const;
  bool HasDispellableDebuffs() const;
  // Asked before a unit that falls rolls for what it drops; a "no" leaves it to the handler.
  static engine::Event<bool(UnitInstance*)>& OnPickupPreroll();
  void RollForPickups();

  // --- Buffs ---
  PassiveBuffCollection Buffs;
  engine::OrderedMap<std::string, engine::Ref<ActiveBuff>> ActiveBuffTable;  // by tag

  // --- Its body: set by UnitFactory ---
  engine::SceneObject* View() const { return m_View; }  // none once it is cleaned up
  void SetView(engine::SceneObject* view);
  // Its outline; or none.
  const engine::BoxCollider2D* Body() const { return m_Body; }
  engine::Ref<engine::SceneObject> SkeletonPoolRef;  // its model
  engine::Ref<engine::SkeletonAnimation> SkeletonAnim;
  engine::Ref<game::SkeletonRootMotion> SkeletonMotion;
  UnitAnimationMod AnimModifier;
  int SortOrder = 0;
  float BaseHeight = 0;  // of its feet above the road, in the world

  // --- Its machines: UnitMachines.cpp ---
  engine::Ref<engine::fsm::Machine> LogicFSM;  // its brain
  engine::Ref<engine::fsm::Machine> AnimFSM;
  engine::Ref<game::TargetingLogic> TargetingLogic;
  using Abilities = std::vector<engine::Ref<AbilityLogic>>;
  Abilities OnAttackAbilities, OnHurtAbilities, OnDeathAbilities;

  // To its active buffs, then to its brain. "DEAD" wakes a brain that is switched off.
  void SendLogicEvent(const std::string& event);
  void SendEventToBuffs(const std::string& event);
  void RequestUnitAnimation(AnimationType type);

  // Another brain for a while: the present one is parked, and goes on where it was when the new one is
  // popped.
  void PushLogic(const engine::fsm::Machine* brain);
  bool PopLogic();
  void PushTargeting(const game::TargetingLogic* targeting);
  bool PopTargeting();

  // For buffs that stop it: its brain stands still, until the last of them is gone.
  void RequestDisable();
  void RequestResumeLogicFsm();

  // The model stands still at 0. Clearing brings back the speed from before the first setting.
  void SetAnimTimeScale(float timeScale);
  void ClearAnimTimeScale();
  bool IsAnimTimeScalePaused() const;

  // Once in each step, by its army.
  void UpdateUnit() { Buffs.UpdateTick(); }
  // The end: its body goes back where it came from, and the unit with it.
  void Cleanup();
  // Cleans up with the next step: who hears of its death still finds its body.
  void RequestCleanup();

  // --- Places on the road: UnitGeometry.cpp ---
  // The parents of all units stand at the origin of the world.
  float PositionX() const { return m_View->LocalPosition().x; }
  float PositionY() const { return m_View->LocalPosition().y; }
  float Radius() const { return m_Radius; }  // how far it reaches forwards, and upwards
  float YRadius() const { return m_YRadius; }
  // Endless when one of the two has no body.
  float DistanceTo(const UnitInstance& other) const;
  float DistanceTo(float x) const { return std::abs(PositionX() - x); }
  // Between the nearest points of the two; below 0 they overlap.
  float EdgeDistanceTo(const UnitInstance& other) const;
  float EdgeDistanceTo(float x, float radius) const { return DistanceTo(x) - Radius() - radius; }
  // Seen in the direction in which the other one marches.
  bool InFrontOf(const UnitInstance& other) const;
  // Walkers, fliers, towers: whom its kind can hit at all.
  bool IsAllowedToAttack(const UnitInstance& target) const;
  bool CanHit(const UnitInstance& target, bool includeNontargetable, float minimumDistance,
              TargetingMethod side) const;
  // Whether that one, standing ahead, may stop its march.
  bool InFrontAndBlockable(const UnitInstance& target, bool includeNontargetable) const;
  bool IsPassingAllowed() const;  // it lets others through
  // -1 marches to the left.
  float Direction() const;

  void TeleportToPosition(float x);
  void TeleportOffset(float forwards) { TeleportToPosition(PositionX() + forwards * Direction()); }
  // Until it can just hit the target; right before a tower.
  void WarpToPosition(const UnitInstance& target);
  void WarpToZeroEdgeDistance(const UnitInstance& target);
  void ForceFlip(bool isFlipped);

  // For a moment above or below all others: clearing brings back the order from before the first setting.
  void SetRendererSortingOrder(int order);
  int GetRendererMinSortingOrder() const;
  void ClearRendererSortingOrder();

  // --- What raises its numbers: UnitAttributes.cpp ---
  // Relics, the buffs of a rogue-like map and those of a guild war add theirs before InitAllBattleAttr.
  UnitBonuses Relics, BattleBuffs, GvGBuffs, GuildTech;
  // Puts all bonuses on the numbers of its row, once.
  void InitAllBattleAttr();
  // From its row again, with what its card, equipment and skins add by now.
  void ReCalculateBattleAttr();
  // A boss of a guild that falls stands up again, one level higher.
  void UpdateGuildBossLevel();
  void UpdateGuildRoguelikeBossLevel();

 private:
  void AdjustForDifficulty();
  void InitUnitBossType();
  void ResetAllAttrs();
  float GetEquipAttrRate(HeroDataKey attribute) const;
  float GetRelicLevelAddRate(HeroDataKey attribute) const;
  float GetSkinAttrRate(HeroDataKey attribute) const;
  bool RollForPickup(PickupType type);
  void OnBuffUpdate(std::span<const BuffType> types);
  void SendEvent(engine::fsm::Machine* machine, const std::string& event) const;

  engine::Pin<ArmyInstance> m_Army;
  engine::Ref<engine::SceneObject> m_View;
  engine::Ref<engine::BoxCollider2D> m_Body;
  float m_Radius = 0, m_YRadius = 0;

  float m_Life = 0;
  float m_Shields = 0;
  double m_LastDamageStamp = -1;
  float m_MaxLife = 0, m_Damage = 0;
  float m_AttackRate, m_AttackAnimScale, m_AttackRange, m_MoveSpeed;
  float m_CritOdds = 0, m_CriticalDamageK = 0, m_Tenacity = 0, m_DamageAddition = 0, m_DamageReduction = 0;
  float m_AttackSpeedBonus = 0, m_MoveSpeedBonus = 0;
  std::map<int, double> m_SpecialTimes;
  bool m_HasRolled = false;

  std::vector<engine::Ref<engine::fsm::Machine>> m_LogicStack;
  std::vector<engine::Ref<game::TargetingLogic>> m_TargetingStack;
  float m_AnimTimeScaleBefore = -1;  // below 0 there is none
  std::vector<int> m_SortingOrders;
};

}  // namespace game
