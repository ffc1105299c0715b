/*
 * Runs a buff from its first stack through its ticks to its end, and tells its machine of each
 * step. Times are points on the battle's clock, which OnUpdate compares with the present. Each way
 * out goes through Leave, which frees the unit.
 */
#include "battle/actions/ActiveBuff.h"

#include "battle/sim/driver/BattleEvents.h"
#include "battle/sim/unit/UnitReference.h"
#include "engine/core/Class.h"
#include "engine/scene/Battle.h"
#include "foundation/EventManager.h"

namespace game {

REGISTER(ActiveBuff)

UnitInstance* ActiveBuff::Caster() const {
  return Get<UnitReference>()->ActingUnit;
}

UnitInstance* ActiveBuff::EffectedUnit() const {
  return Get<UnitReference>()->TargetUnit;
}

void ActiveBuff::ApplyFirstStack() {
  m_IsActive = true;
  double now = engine::Battle::Time();
  m_ExpiredTime = now + EffectDuration;
  m_NextTickTime = now + EffectTickDeltaTime;
  if (UnitInstance* unit = EffectedUnit(); unit && IsDisabler) {
    unit->RequestDisable();
    if (ResetAnimationOnDisable) unit->RequestUnitAnimation(DisabledAnimation);
  }
  if (!AttachedVfx.empty()) EventManager::QueueEvent(PlayBuffVfxEvent{this});
  OnFirstStack();
  StateMachine()->Send("EFFECT_ON_FIRST_STACK");
}

void ActiveBuff::ApplyRepeatedStack() {
  // The later end wins, so a new stack never shortens the buff.
  if (ResetDurationOnStack) m_ExpiredTime = std::max(m_ExpiredTime, engine::Battle::Time() + EffectDuration);
  StateMachine()->Send("EFFECT_ON_REPEATED_STACK");
}

void ActiveBuff::OnUpdate() {
  double now = engine::Battle::Time();
  // The tick comes before the end, so a buff of 1 second with ticks of 1 second still gets its
  // tick. The next one is counted from the planned time, not from now, so late updates don't shift
  // the rhythm; an update gives at most one.
  if (EffectTickDeltaTime > 0 && now > m_NextTickTime) {
    m_NextTickTime += EffectTickDeltaTime;
    StateMachine()->Send("EFFECT_ON_TICK");
    OnEffectTick();
  }
  if (now > m_ExpiredTime) ProcessBuffExpire();
}

void ActiveBuff::ProcessBuffExpire() {
  Leave();
  Destroy(Host());
}

void ActiveBuff::OnDestroy() {
  Leave();
}

// The unit forgets it first, so that it can't keep it from getting up.
void ActiveBuff::Leave() {
  // ProcessBuffExpire leaves and then destroys, which leads here again through OnDestroy. The flag
  // lets only the first call through, and none for a buff that never began.
  if (!std::exchange(m_IsActive, false)) return;
  StateMachine()->Send("EFFECT_ON_EXPIRE");
  UnitInstance* unit = EffectedUnit();
  if (!unit) return;
  unit->ActiveBuffTable.Remove(Tag);
  if (IsDisabler) unit->RequestResumeLogicFsm();
}

}  // namespace game
