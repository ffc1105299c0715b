/*
 * Lets a unit's brain use its abilities for attack or death, and lets an ability use further ones.
 * Each action starts the use with a callback for its end and checks a deadline in its updates, so
 * a use that never reports back can't hold up the machine. The brain's action only notes the
 * callback and goes on in an update, while the sub-abilities go on straight from it. Sub-abilities
 * and their targeting are spawned at the first use, kept for later ones, and returned together
 * with their owner.
 */
#include "battle/actions/UnitAction.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"

// How brains use a unit's abilities, and abilities use others. Whatever they wait for, they go on after the
// setting AbilityTimeoutSecs.
namespace game {
namespace {

// A point on the battle's clock, not a duration, so it may only be compared with Battle::Time().
double GiveUpTime() {
  return engine::Battle::Time() + GameConfig::Get().AbilityTimeoutSecs;
}

ENUM(AbilityType, OnAttack, OnDeath, OnCrit);
// In a unit's brain.
class ApplyAbilities : public AbstractUnitAction {
 public:
  Event ContinueEvent;
  AbilityType Type = AbilityType::OnAttack;
  VariableEntries CopyVars;
  Bool ApplyWithoutTargets;
  FIELDS(AbstractUnitAction, ContinueEvent, Type, CopyVars, ApplyWithoutTargets)

  void OnEnter() override {
    UnitInstance* actor = Actor();
    if (!actor) return Finish();
    m_GiveUp = GiveUpTime();
    // Reset before the abilities are used: if OnDone came during that call, a later reset would
    // wipe it out and the action would wait for the timeout.
    m_IsDone = false;
    const UnitInstance::Abilities& abilities = AbilitiesOf(*actor);
    // The buffs hear of the attack before its abilities are used, and not at all if the unit has
    // none for attacking.
    if (Type == AbilityType::OnAttack && !abilities.empty()) actor->SendEventToBuffs("ATTACK");
    TargetingLogic::Units targets;
    // One null entry makes a list of one, so there is something to use the abilities on even
    // though nobody is targeted.
    if (ApplyWithoutTargets)
      targets = {nullptr};
    else if (actor->TargetingLogic && actor->TargetingLogic->Targets)
      targets = *actor->TargetingLogic->Targets;
    UseAbilities(abilities, std::move(targets), CopyVars, engine::Bind<&ApplyAbilities::OnDone>(this));
  }
  void OnUpdate() override {
    if (!m_IsDone && engine::Battle::Time() < m_GiveUp) return;
    Send(ContinueEvent);
    Finish();
  }

 private:
  const UnitInstance::Abilities& AbilitiesOf(const UnitInstance& unit) const {
    // Static, because a reference to it is returned. OnCrit gets this empty list.
    static const UnitInstance::Abilities none;
    if (Type == AbilityType::OnCrit) return none;
    return Type == AbilityType::OnAttack ? unit.OnAttackAbilities : unit.OnDeathAbilities;
  }
  void OnDone() { m_IsDone = true; }

  double m_GiveUp = 0;
  bool m_IsDone = false;
};
REGISTER(ApplyAbilities)

// Keeps an ability of its own, and uses it.
class AbstractApplySubAbility : public AbstractAbilityAction {
 public:
  Bool TargetCaster;
  engine::Ref<AbilityLogic> AbilityTemplate;
  VariableEntries CopyVars;
  Bool ValidateUnitRef = true;
  FIELDS(AbstractAbilityAction, TargetCaster, AbilityTemplate, CopyVars, ValidateUnitRef)

  void OnEnter() override {
    UnitInstance* subject = ActorOrTarget(TargetCaster);
    // With ValidateUnitRef off it goes on even without an actor or a subject, and Use must then
    // cope with null.
    if (!AbilityTemplate || (ValidateUnitRef && (!Actor() || !subject))) return Finish();
    // The same instance serves each later entry; only its acting unit is set anew.
    if (!m_Ability) m_Ability = PoolHelper::Spawn(AbilityTemplate.Get(), Owner());
    m_Ability->Host()->GetOrAdd<UnitReference>()->ActingUnit = Actor();
    Use(subject);
  }
  void OnUpdate() override {
    // A timeout is handled like a regular end, so a subclass that has more to do goes on with it.
    if (engine::Battle::Time() >= m_GiveUp) OnOneDone();
  }
  void OnReturnToPool() override {
    AbstractAbilityAction::OnReturnToPool();
    PoolHelper::Despawn(m_Ability);
    m_Ability = nullptr;
  }

 protected:
  virtual void Use(UnitInstance* subject) = 0;
  // The ability has ended, or takes too long.
  virtual void OnOneDone() { Finish(); }

  // The deadline starts anew with each use: three targets in a row may take up to three timeouts.
  // It is set before the ability starts, since the callback may already begin another use.
  void UseAbilityOn(UnitInstance* target) {
    m_GiveUp = GiveUpTime();
    ApplyAbility(m_Ability, target,
                 engine::Make<CountDownLatch>(1, engine::Bind<&AbstractApplySubAbility::OnOneDone>(this)),
                 CopyVars);
  }

  engine::Ref<AbilityLogic> m_Ability;
  double m_GiveUp = 0;
};

class ApplySubAbility : public AbstractApplySubAbility {
  void Use(UnitInstance* subject) override { UseAbilityOn(subject); }
};
REGISTER(ApplySubAbility)

// On all whom a pass of targeting finds, seen from its own target: one after another.
class ApplyTargetedSubAbility : public AbstractApplySubAbility {
 public:
  engine::Ref<TargetingLogic> TargetLogicTemplate;
  Bool OverrideAttackRange;
  AttackRange RangeOverride = AttackRange::melee;
  Store<int> TargetCountStore;
  FIELDS(AbstractApplySubAbility, TargetLogicTemplate, OverrideAttackRange, RangeOverride, TargetCountStore)

  void OnReturnToPool() override {
    AbstractApplySubAbility::OnReturnToPool();
    PoolHelper::Despawn(m_Targeting);
    m_Targeting = nullptr;
  }
  // A late result of the targeting must not reach an action that has been left, and targets still
  // waiting are dropped.
  void OnExit() override {
    if (m_Targeting) m_Targeting->ClearCallback();
    m_Waiting.clear();
  }

 protected:
  void Use(UnitInstance* subject) override {
    if (!TargetLogicTemplate) return Finish();
    if (!m_Targeting) m_Targeting = PoolHelper::Spawn(TargetLogicTemplate.Get(), Owner());
    m_Targeting->Host()->GetOrAdd<UnitReference>()->ActingUnit = subject;
    const AttackRangePrototype* range = OverrideAttackRange ? AttackRanges.Find(RangeOverride) : nullptr;
    // The subject keeps this range only for the targeting; OnTargetsFound puts it back to -1.
    if (subject && range) subject->AttackRangeOveride = range->Range;
    m_Subject = subject;
    m_Count = 0;
    // This deadline is for the targeting itself. If it passes, OnUpdate comes to UseNext with
    // nobody waiting, which stores a count of 0 and finishes.
    m_GiveUp = GiveUpTime();
    CopyVarsToFsm(m_Targeting->TargetingFSM(), CopyVars);
    m_Targeting->ApplyLogic(engine::Bind<&ApplyTargetedSubAbility::OnTargetsFound>(this));
  }
  void OnOneDone() override { UseNext(); }

 private:
  void OnTargetsFound() {
    if (m_Subject && OverrideAttackRange) m_Subject->AttackRangeOveride = -1;
    // Targeting without a result counts as an empty list.
    m_Waiting = m_Targeting->Targets.value_or(TargetingLogic::Units());
    UseNext();
  }
  // Called once after the targeting and again after each use, until nobody is left. Only then is
  // the count stored; it includes targets whose ability ran into the timeout.
  void UseNext() {
    if (m_Waiting.empty()) {
      TargetCountStore = m_Count;
      return Finish();
    }
    UnitInstance* next = m_Waiting.front();
    // Taken off the list before the use, so a callback from within it finds the next target and
    // not the same one again.
    m_Waiting.erase(m_Waiting.begin());
    ++m_Count;
    UseAbilityOn(next);
  }

  engine::Ref<TargetingLogic> m_Targeting;
  engine::Ref<UnitInstance> m_Subject;
  TargetingLogic::Units m_Waiting;
  int m_Count = 0;
};
REGISTER(ApplyTargetedSubAbility)

}  // namespace
}  // namespace game
