#include "battle/actions/ActiveBuffUtils.h"
#include "battle/actions/UnitAction.h"
#include "battle/sim/unit/DamageUtils.h"
#include "engine/core/Class.h"

// In abilities: blows, heals and stuns.
namespace game {
namespace {

class ApplyDamageToTarget : public AbstractAbilityAction {
 public:
  Float DamageMultiplier = 1, CritMultiplier = 1;
  Bool ForceCrit;
  Store<bool> StoreCrit;
  Bool OverrideDamageType;
  DamageType DamageTypeOverride = DamageType::physical;
  Store<float> StoreActualDamage;
  FIELDS(AbstractAbilityAction, DamageMultiplier, CritMultiplier, ForceCrit, StoreCrit, OverrideDamageType,
         DamageTypeOverride, StoreActualDamage)

  void OnEnter() override {
    AttackOptions options{
        .Multiplier = DamageMultiplier, .ForceCritical = ForceCrit, .CriticalMultiplier = CritMultiplier};
    if (OverrideDamageType) options.Type = DamageTypeOverride;
    DamageResult result = DamageUtils::ApplyUnitDamage(Actor(), Target(), options);
    StoreCrit = result.IsCritical;
    StoreActualDamage = result.Done;
    Finish();
  }
};
REGISTER(ApplyDamageToTarget)

class StunTarget : public AbstractAbilityAction {
 public:
  Float StunLength = 1;
  FIELDS(AbstractAbilityAction, StunLength)

  void OnEnter() override {
    if (UnitInstance* target = Target()) {
      target->SendLogicEvent("STUNNED");
      ActiveBuffUtils::ApplyBuff(target, Actor(), ActiveBuffUtils::FindTemplate("DEBUFF_Basic_Disable"), {},
                                 {.IsDeBuff = true, .EffectDuration = StunLength});
    }
    Finish();
  }
};
REGISTER(StunTarget)

}  // namespace
}  // namespace game
