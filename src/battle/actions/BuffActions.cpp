/*
 * Puts active and passive buffs on units, takes them off and asks about them. Active buffs go
 * through ActiveBuffUtils: a template, variables for its machine and a set of changed values,
 * found again by tag. Passive buffs are entries in the unit's Buffs, found by type. Nearly
 * everything happens in OnEnter; only ApplyTargetedActiveBuff waits, for its targeting to report
 * back or for a time limit.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/actions/DotEffect.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/factory/PoolHelper.h"
#include "battle/sim/unit/AbilityUtils.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "foundation/LoggerHelper.h"

// What abilities put on units, and take from them.
namespace game {
namespace {

// --- Active buffs: they have a machine of their own ---

class ApplyActiveBuff : public AbstractAbilityAction {
 public:
  engine::Ref<ActiveBuff> BuffTemplate;
  VariableEntries CopyVars;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, BuffTemplate, CopyVars, ApplyToCaster)

  void OnEnter() override {
    // The first unit gets the buff, the second is the one it comes from; with ApplyToCaster both
    // are the actor.
    ActiveBuffUtils::ApplyBuff(ActorOrTarget(ApplyToCaster), Actor(), BuffTemplate, CopyVars, Changes());
    Finish();
  }

 protected:
  // Values that replace those of the template. Here there are none; a derived class overrides this
  // and leaves OnEnter alone.
  virtual ActiveBuffPrototype Changes() const { return {}; }
};
REGISTER(ApplyActiveBuff)

// With other values than its template has; what is null stays.
class ApplyActiveBuffWithParams : public ApplyActiveBuff {
 public:
  Bool IsDisabler = true, ResetDurationOnStack = true;
  // These defaults are values and not null, so they replace the template's: if EffectDuration
  // stays at 1, a template with 5 runs for 1. To keep the template's value the parameter must be
  // null.
  Float EffectDuration = 1, EffectTickDeltaTime = 1;
  Bool ResetAnimOnDisabled = true;
  Text AttachedVfx;
  Bool IsDeBuff;
  FIELDS(ApplyActiveBuff, IsDisabler, ResetDurationOnStack, EffectDuration, EffectTickDeltaTime,
         ResetAnimOnDisabled, AttachedVfx, IsDeBuff)

 protected:
  ActiveBuffPrototype Changes() const override {
    ActiveBuffPrototype changes;
    // Generic because the parameters have different types. A change that is not assigned stays
    // unset.
    auto take = [](auto& change, const auto& parameter) {
      if (!parameter.IsNone()) change = parameter.Get();
    };
    take(changes.IsDisabler, IsDisabler);
    take(changes.ResetDurationOnStack, ResetDurationOnStack);
    take(changes.EffectDuration, EffectDuration);
    take(changes.EffectTickDeltaTime, EffectTickDeltaTime);
    take(changes.ResetAnimationOnDisable, ResetAnimOnDisabled);
    take(changes.IsDeBuff, IsDeBuff);
    changes.AttachedVfx = AttachedVfx;
    return changes;
  }
};
REGISTER(ApplyActiveBuffWithParams)

// Damage over time.
class ApplyDotEffect : public AbstractAbilityAction {
 public:
  Text Tag = "FireDot";
  Bool ApplyToCaster;
  Float TotalDamage = 10, Duration = 2, TickDelta = 1;
  game::DamageType DamageType = game::DamageType::physical;
  std::string AttachedVfx;
  engine::Ref<DotEffect> CustomFsmTemplate;
  FIELDS(AbstractAbilityAction, Tag, ApplyToCaster, TotalDamage, Duration, TickDelta, DamageType, AttachedVfx,
         MAYBE(CustomFsmTemplate))

  void OnEnter() override {
    // A duration of 0 or less is logged and no buff is applied, but the action still finishes, so
    // the ability does not hang.
    if (Duration <= 0) LoggerHelper::Error("Duration is Zero !!!");
    // A template of its own comes first; without one the common template is looked up by name.
    const ActiveBuff* original =
        CustomFsmTemplate ? CustomFsmTemplate.Get() : ActiveBuffUtils::FindTemplate("Dot_Template");
    if (Duration > 0)
      ActiveBuffUtils::ApplyBuff(ActorOrTarget(ApplyToCaster), Actor(), original, {},
                                 {.Tag = Tag,
                                  .EffectDuration = Duration,
                                  .EffectTickDeltaTime = TickDelta,
                                  .AttachedVfx = AttachedVfx,
                                  .DamageType = DamageType,
                                  .TotalDamage = TotalDamage});
    Finish();
  }
};
REGISTER(ApplyDotEffect)

// On everybody whom a pass of targeting finds, seen from the target.
class ApplyTargetedActiveBuff : public AbstractAbilityAction {
 public:
  engine::Ref<TargetingLogic> TargetLogicTemplate;
  engine::Ref<ActiveBuff> BuffTemplate;
  VariableEntries CopyVars;
  Bool UnitBased = true;
  FIELDS(AbstractAbilityAction, TargetLogicTemplate, BuffTemplate, CopyVars, UnitBased)

  void OnEnter() override {
    if (!TargetLogicTemplate || (UnitBased && (!Actor() || !Target()))) return Finish();
    // A targeting from an earlier run is used again, so its acting unit and variables are set anew
    // each time.
    if (!m_Targeting) m_Targeting = PoolHelper::Spawn(TargetLogicTemplate.Get(), Owner());
    // Without UnitBased the search has no acting unit, and the buffs it leads to have no source.
    m_Targeting->Host()->GetOrAdd<UnitReference>()->ActingUnit = UnitBased ? Target() : nullptr;
    m_GiveUp = engine::Battle::Time() + GameConfig::Get().AbilityTimeoutSecs;
    CopyVarsToFsm(m_Targeting->TargetingFSM(), CopyVars);
    // Stands last, because the callback may finish the action; the unit, the time limit and the
    // variables must be ready by then.
    m_Targeting->ApplyLogic(engine::Bind<&ApplyTargetedActiveBuff::OnTargetsAcquired>(this));
  }
  void OnUpdate() override {
    // Ends the action if the targeting never reports, which would otherwise keep the ability
    // waiting.
    if (engine::Battle::Time() >= m_GiveUp) Finish();
  }
  void OnExit() override {
    // The callback holds a plain pointer to this action. It is cleared on every way out, also
    // after the time limit, so that a late result does not put buffs on units for an action that
    // has ended.
    if (m_Targeting) m_Targeting->ClearCallback();
  }
  void OnReturnToPool() override {
    AbstractAbilityAction::OnReturnToPool();
    PoolHelper::Despawn(m_Targeting);
    // Forgotten after it is given back, so that the next run takes a new one and does not use an
    // object that is already in the pool.
    m_Targeting = nullptr;
  }

 private:
  void OnTargetsAcquired() {
    // A pass may end without a target list; then no buff is applied, but the action finishes all
    // the same. The variables given to the targeting are given to each buff too.
    if (m_Targeting->Targets)
      for (const auto& target : TargetingLogic::Units(*m_Targeting->Targets))
        ActiveBuffUtils::ApplyBuff(target, UnitBased ? Actor() : nullptr, BuffTemplate, CopyVars);
    Finish();
  }

  engine::Ref<TargetingLogic> m_Targeting;
  double m_GiveUp = 0;
};
REGISTER(ApplyTargetedActiveBuff)

class ClearActiveBuff : public AbstractAbilityAction {
 public:
  Text ActiveBuffTag;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, ActiveBuffTag, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      ActiveBuffUtils::ClearBuffsWithTag(unit, ActiveBuffTag);
    Finish();
  }
};
REGISTER(ClearActiveBuff)

// Whether the target has a buff. If the target is gone, the first unit that the actor fights now is asked.
class HasActiveBuff : public AbstractAbilityAction {
 public:
  Event HasBuffEvent, NoBuffEvent;
  Text ActiveBuffTag;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, HasBuffEvent, NoBuffEvent, ActiveBuffTag, ApplyToCaster)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(ApplyToCaster);
    UnitInstance* actor = Actor();
    if (!unit && actor && actor->TargetingLogic && actor->TargetingLogic->HasTargets())
      unit = actor->TargetingLogic->Targets->front();
    // One of the two events is sent in every case: no unit at all, or one without a view, counts
    // as having no buff.
    Send(unit && unit->View() && ActiveBuffUtils::HasBuff(*unit, ActiveBuffTag) ? HasBuffEvent : NoBuffEvent);
    Finish();
  }
};
REGISTER(HasActiveBuff)

class SendEventToActiveBuffs : public AbstractAbilityAction {
 public:
  Text EventName;
  FIELDS(AbstractAbilityAction, EventName)

  void OnEnter() override {
    if (UnitInstance* actor = Actor()) actor->SendEventToBuffs(EventName);
    Finish();
  }
};
REGISTER(SendEventToActiveBuffs)

// --- Passive buffs: they change numbers ---

class ApplyPassiveBuff : public AbstractAbilityAction {
 public:
  BuffType Type = BuffType::AttackRate;
  // In seconds from now; below 0 the buff has no time at which it ends.
  Float Value, Lifetime = -1;
  Bool ApplyToCaster;
  SceneObjectParameter VFXObject;
  FIELDS(AbstractAbilityAction, Type, Value, Lifetime, ApplyToCaster, VFXObject)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      unit->Buffs.AddBuff({.BuffType = Type,
                           .ExpireTime = Lifetime < 0 ? -1 : engine::Battle::Time() + Lifetime,
                           .Value = Value,
                           .Caster = Actor(),
                           .VFXObject = VFXObject.Get()});
    Finish();
  }
};
REGISTER(ApplyPassiveBuff)

class ClearPassiveBuff : public AbstractAbilityAction {
 public:
  BuffType Type = BuffType::AttackRate;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, Type, ApplyToCaster)

  void OnEnter() override {
    // Goes by type alone, so it does not matter which caster the buff came from.
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster)) unit->Buffs.Clear(Type);
    Finish();
  }
};
REGISTER(ClearPassiveBuff)

class UnitHasBuff : public AbstractUnitAction {
 public:
  Event HasBuffEvent, NoBuffEvent;
  BuffType Type = BuffType::AttackRate;
  Bool ApplyToCaster = true;
  FIELDS(AbstractUnitAction, HasBuffEvent, NoBuffEvent, Type, ApplyToCaster)

  void OnEnter() override {
    // Without a unit neither event is sent and the action just finishes, whereas HasActiveBuff
    // sends NoBuffEvent in that case.
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      Send(unit->Buffs.HasBuff(Type) ? HasBuffEvent : NoBuffEvent);
    else
      Finish();
  }
};
REGISTER(UnitHasBuff)

}  // namespace
}  // namespace game
