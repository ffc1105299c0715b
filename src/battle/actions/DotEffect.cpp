/*
 * Spreads a total amount evenly over the ticks of a buff: the first stack fixes the share, and
 * each tick deals it in the caster's name.
 */
#include "battle/actions/DotEffect.h"

#include "battle/sim/unit/DamageUtils.h"
#include "engine/core/Class.h"

namespace game {

REGISTER(DotEffect)

void DotEffect::OnFirstStack() {
  // Ends the buff at once, as the division below needs a positive duration.
  if (EffectDuration <= 0) return ProcessBuffExpire();
  // A total of 120 over 6 seconds with a tick each 0.5 seconds gives 10 per tick.
  m_DamagePerTick = TotalDamage * EffectTickDeltaTime / EffectDuration;
}

void DotEffect::OnEffectTick() {
  DamageUtils::ApplyDamage({.Amount = m_DamagePerTick,
                            .Type = DamageType,
                            .Attacker = Caster(),
                            .Target = EffectedUnit(),
                            .IsOverTime = true});
}

}  // namespace game
