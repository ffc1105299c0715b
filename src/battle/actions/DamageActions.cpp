/*
 * Carries out one-shot steps of an ability: each action does its whole work in OnEnter and calls
 * Finish before it returns, so none needs a later update. Units come from Actor, Target or
 * ActorOrTarget, whose flag picks the actor when true. Where a unit is checked and turns out to be
 * missing, the effect is skipped but the action still finishes, so the machine is not left
 * waiting. Results leave through Store fields or events, which are written or sent before Finish
 * so that the following steps can use them.
 */
#include "battle/actions/ActiveBuffUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/army/ArmyInstance.h"
#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/unit/DamageUtils.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"

// In abilities: blows, heals and shields, and what keeps a unit from acting.
namespace game {
namespace {

class ApplyDamageToTarget : public AbstractAbilityAction {
 public:
  Float DamageMultiplier = 1, CritMultiplier = 1;
  Bool ForceCrit;
  Store<bool> StoreCrit;
  // DamageTypeOverride counts only while this is set.
  Bool OverrideDamageType;
  DamageType DamageTypeOverride = DamageType::physical;
  Store<float> StoreActualDamage;
  FIELDS(AbstractAbilityAction, DamageMultiplier, CritMultiplier, ForceCrit, StoreCrit, OverrideDamageType,
         DamageTypeOverride, StoreActualDamage)

  void OnEnter() override {
    AttackOptions options{
        .Multiplier = DamageMultiplier, .ForceCritical = ForceCrit, .CriticalMultiplier = CritMultiplier};
    // Without the override the type keeps the default of AttackOptions, so the choice is left to
    // ApplyUnitDamage.
    if (OverrideDamageType) options.Type = DamageTypeOverride;
    DamageResult result = DamageUtils::ApplyUnitDamage(Actor(), Target(), options);
    StoreCrit = result.IsCritical;
    StoreActualDamage = result.Done;
    Finish();
  }
};
REGISTER(ApplyDamageToTarget)

ENUM(AttackerType, None, Caster, Target);
// Deals a fixed amount through ApplyDamage, instead of a blow worked out from attack options as
// ApplyDamageToTarget does.
class ApplySetDamageToUnit : public AbstractUnitAction {
 public:
  Float Damage = 10;
  // The type needs its namespace here, because the field of the same name hides it inside the
  // class.
  game::DamageType DamageType = game::DamageType::physical;
  AttackerType DamageDealer = AttackerType::Caster;
  // CriticalVFX only marks the damage as critical; the amount handed over stays the same.
  Bool ApplyToCaster, CriticalVFX;
  Store<float> StoreActualDamage;
  FIELDS(AbstractUnitAction, Damage, DamageType, DamageDealer, ApplyToCaster, CriticalVFX, StoreActualDamage)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster)) {
      // With None the damage has no attacker at all. With Target the attacker is the target
      // itself, so unless ApplyToCaster is set one unit is both attacker and victim.
      bool isNobody = DamageDealer == AttackerType::None;
      StoreActualDamage =
          DamageUtils::ApplyDamage(
              {.Amount = Damage,
               .Type = DamageType,
               .Attacker = isNobody ? nullptr : ActorOrTarget(DamageDealer == AttackerType::Caster),
               .Target = unit,
               .IsCritical = CriticalVFX})
              .Done;
    }
    Finish();
  }
};
REGISTER(ApplySetDamageToUnit)

// --- Shields ---

class ApplyUnitShields : public AbstractUnitAction {
 public:
  // Additive builds on the present maximum, otherwise the prototype's base is the starting point.
  // OnlyMaxAmount raises the maximum and leaves the current shields as they are.
  Bool Additive = true, OnlyMaxAmount;
  Float ShieldAmount = 0;
  Bool ApplyToCaster;
  FIELDS(AbstractUnitAction, Additive, OnlyMaxAmount, ShieldAmount, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster)) {
      // With a base of 50, a maximum of 80 and an amount of 20, the new maximum is 100 when
      // additive and 70 when not.
      unit->MaxShields =
          (Additive ? unit->MaxShields : static_cast<float>(unit->Prototype->BaseShields)) + ShieldAmount;
      // Comes after the new maximum, so that SetShields already works with it. Additive has no say
      // here: 30 current shields and an amount of 20 ask for 50 either way.
      unit->SetShields(unit->Shields() + (OnlyMaxAmount ? 0 : ShieldAmount.Get()));
    }
    Finish();
  }
};
REGISTER(ApplyUnitShields)

class RemoveUnitShields : public AbstractUnitAction {
 public:
  // AllShields wins over Additive. With neither set, ShieldAmount is ignored and the maximum goes
  // back to the prototype's base.
  Bool AllShields, Additive = true;
  Float ShieldAmount = 0;
  Bool ApplyToCaster;
  FIELDS(AbstractUnitAction, AllShields, Additive, ShieldAmount, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster)) {
      unit->MaxShields = AllShields ? 0
                         : Additive ? unit->MaxShields - ShieldAmount
                                    : static_cast<float>(unit->Prototype->BaseShields);
      // Puts the current value through the setter again, now that the maximum has changed.
      unit->SetShields(unit->Shields());
    }
    Finish();
  }
};
REGISTER(RemoveUnitShields)

ENUM(RegenType, SpecificValue, PercentMaxShield);
class RegenUnitShields : public AbstractUnitAction {
 public:
  RegenType Type = RegenType::SpecificValue;
  // A plain amount for SpecificValue, but a fraction for PercentMaxShield: 0.25 with a maximum of
  // 80 restores 20, while 25 would ask for 2000.
  Float RegenAmount = 0;
  Bool ApplyToCaster;
  FIELDS(AbstractUnitAction, Type, RegenAmount, ApplyToCaster)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster))
      unit->SetShields(unit->Shields() +
                       RegenAmount * (Type == RegenType::PercentMaxShield ? unit->MaxShields : 1));
    Finish();
  }
};
REGISTER(RegenUnitShields)

// --- Stopped, lured, turned ---

class StunTarget : public AbstractAbilityAction {
 public:
  Float StunLength = 1;
  FIELDS(AbstractAbilityAction, StunLength)

  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      // The unit's own logic hears of the stun before the buff that carries its duration is
      // applied.
      target->SendLogicEvent("STUNNED");
      ActiveBuffUtils::ApplyBuff(target, Actor(), ActiveBuffUtils::FindTemplate("DEBUFF_Basic_Disable"), {},
                                 {.EffectDuration = StunLength, .IsDeBuff = true});
    }
    Finish();
  }
};
REGISTER(StunTarget)

// The target fights nobody else meanwhile. Below 0 it never ends.
class TauntTarget : public AbstractAbilityAction {
 public:
  Float Duration;
  SceneObjectParameter VFXObject;
  // Swaps the roles: normally the actor taunts the target, with this set the target taunts the
  // actor.
  Bool ReverseTauntDirection;
  FIELDS(AbstractAbilityAction, Duration, VFXObject, ReverseTauntDirection)

  void OnEnter() override {
    UnitInstance *taunter = ActorOrTarget(!ReverseTauntDirection),
                 *taunted = ActorOrTarget(ReverseTauntDirection);
    // A unit without targeting logic cannot be taunted, so it does not get the buff either.
    if (taunter && taunted && taunted->TargetingLogic) {
      // The buff stores a point in battle time, not a length: 3 seconds at time 40 expire at 43.
      // Any negative duration becomes -1.
      taunted->Buffs.AddBuff({.BuffType = BuffType::Taunted,
                              .ExpireTime = Duration < 0 ? -1 : engine::Battle::Time() + Duration,
                              .Value = 1,
                              .Caster = taunter,
                              .VFXObject = VFXObject.Get()});
      // The buff only records the taunt; this is the line that points the unit's targeting at the
      // taunter.
      taunted->TargetingLogic->TargetOverride = taunter;
    }
    Finish();
  }
};
REGISTER(TauntTarget)

class SwitchUnitArmy : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    // The army that receives the unit does the moving, so the opposite one is looked up first,
    // from the army the target is still in.
    if (UnitInstance* target = Target()) target->Army()->OppositeArmy()->MoveToThisArmy(target);
    Finish();
  }
};
REGISTER(SwitchUnitArmy)

class RemoveFearUnit : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      // Only resets how the unit looks: it stands idle and faces the way its army does. No buff is
      // taken off here.
      target->RequestUnitAnimation(AnimationType::Idle);
      target->ForceFlip(target->Army()->Flip);
    }
    Finish();
  }
};
REGISTER(RemoveFearUnit)

// Takes what the dispeller's enemies have put on a unit.
class DispelTarget : public AbstractAbilityAction {
 public:
  // Which of these two applies depends on whether the unit is a friend of the dispeller; the next
  // two choose the kinds of buff.
  Bool DispelDebuffsOnAllies = true, DispelBuffsOnEnemies = true;
  Bool DispelPassives = true, DispelActives = true;
  Bool ApplyToCaster;
  FIELDS(AbstractAbilityAction, DispelDebuffsOnAllies, DispelBuffsOnEnemies, DispelPassives, DispelActives,
         ApplyToCaster)

  void OnEnter() override {
    UnitInstance *dispeller = Actor(), *unit = ActorOrTarget(ApplyToCaster);
    // The relation picks the switch, and the filters below look only at who cast a buff. On a
    // friend this takes what enemies put there and leaves what friends gave; on an enemy it takes
    // what that side gave itself.
    if (dispeller && unit && (dispeller->IsFriendTo(*unit) ? DispelDebuffsOnAllies : DispelBuffsOnEnemies)) {
      if (DispelPassives)
        unit->Buffs.RemoveBuffs([dispeller](const PassiveBuff& buff) {
          // A passive buff without a caster stays, unlike an active one, which is dispelled in
          // that case.
          return DispellableBuffs::isPassiveBuffDispellable(buff.BuffType) && buff.Caster &&
                 buff.Caster->IsEnemyTo(*dispeller);
        });
      if (DispelActives) DispelActiveBuffs(*dispeller, *unit);
    }
    Finish();
  }

 private:
  static void DispelActiveBuffs(const UnitInstance& dispeller, UnitInstance& unit) {
    // Goes through a snapshot, so the loop does not depend on the table staying the same while
    // buffs expire.
    for (const auto& [tag, buff] : unit.ActiveBuffTable.Snapshot()) {
      if (!buff || !DispellableBuffs::isActiveBuffDispellable(tag)) continue;
      const UnitInstance* caster = buff->Caster();
      // Active buffs end by their own expiry instead of being erased, so whatever they do at their
      // end still happens. A buff whose caster is gone counts as hostile.
      if (!caster || caster->IsEnemyTo(dispeller)) buff->ProcessBuffExpire();
    }
  }
};
REGISTER(DispelTarget)

class ResistanceRoll : public AbstractUnitAction {
 public:
  Event Resisted, Failed;
  Float DefaultChanceToResist = 0.5f;
  BuffType BuffToCheck = BuffType::ResistCharm;
  Bool CheckCaster, ShowResistText = true;
  FIELDS(AbstractUnitAction, Resisted, Failed, DefaultChanceToResist, BuffToCheck, CheckCaster,
         ShowResistText)

  void OnEnter() override {
    UnitInstance* unit = ActorOrTarget(CheckCaster);
    // The unit's roll returns true when the effect takes hold, not when it is resisted. A missing
    // unit counts as caught, so Failed is sent.
    bool isCaught =
        !unit || unit->ResistanceRoll(DefaultChanceToResist, BuffToCheck, BuffStackType::Multiply);
    // The unit is never null here, since a missing one is already counted as caught.
    if (!isCaught && ShowResistText) EventManager::QueueEvent(UnitResistedEvent{unit});
    Send(isCaught ? Failed : Resisted);
    Finish();
  }
};
REGISTER(ResistanceRoll)

// --- Killed ---

class KillTarget : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    UnitInstance *actor = Actor(), *target = Target();
    if (actor && target) {
      // The killer is recorded before life drops to 0, so that anything reacting to the death
      // finds the right one.
      target->LastHitBy = actor;
      target->SetLife(0);
      target->SetShields(0);
      // Sent only by this action; KillCaster sets life and shields to 0 without it.
      target->SendLogicEvent("DEAD");
    }
    Finish();
  }
};
REGISTER(KillTarget)

class KillCaster : public AbstractAbilityAction {
 public:
  void OnEnter() override {
    if (UnitInstance* actor = Actor()) {
      // The unit counts as its own killer, so an older attacker gets no credit for the death.
      actor->LastHitBy = actor;
      actor->SetLife(0);
      actor->SetShields(0);
    }
    Finish();
  }
};
REGISTER(KillCaster)

class RemoveUnitFromBattle : public AbstractAbilityAction {
 public:
  Bool ApplyToCaster, CountAsKill;
  FIELDS(AbstractAbilityAction, ApplyToCaster, CountAsKill)

  void OnEnter() override {
    if (UnitInstance* unit = ActorOrTarget(ApplyToCaster)) {
      // Goes out before the cleanup is requested, while the unit is still in place for the
      // listeners. Without CountAsKill the unit leaves and this action announces no death.
      if (CountAsKill) EventManager::ForceEvent(UnitDestroyedEvent{unit});
      unit->RequestCleanup();
    }
    Finish();
  }
};
REGISTER(RemoveUnitFromBattle)

}  // namespace
}  // namespace game
