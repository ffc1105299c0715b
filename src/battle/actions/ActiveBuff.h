#pragma once

#include "battle/sim/unit/UnitInstance.h"
#include "engine/fsm/Machine.h"

namespace game {

// An effect that sits on a unit for a while: a stun, a fire, a blessing. A unit has one for each tag. Its
// machine hears what happens to it: "ActivateBuff", "EFFECT_ON_FIRST_STACK", "EFFECT_ON_REPEATED_STACK",
// "EFFECT_ON_TICK", "EFFECT_ON_EXPIRE", and all that its unit hears.
class ActiveBuff : public engine::Component {
 public:
  std::string Tag;
  bool IsDisabler = false;  // the unit does nothing meanwhile
  bool ResetAnimationOnDisable = true;
  AnimationType DisabledAnimation = AnimationType::Idle;
  bool ResetDurationOnStack = true;
  bool IsDeBuff = false;  // tenacity shortens it
  float EffectDuration = 1;
  float EffectTickDeltaTime = 1;  // seconds; 0 has no ticks
  std::string AttachedVfx;        // seen on the unit as long as it lasts
  FIELDS(Component, Tag, IsDisabler, ResetAnimationOnDisable, DisabledAnimation, ResetDurationOnStack,
         IsDeBuff, EffectDuration, EffectTickDeltaTime, AttachedVfx)

  engine::fsm::Machine* StateMachine() const { return Get<engine::fsm::Machine>(); }
  UnitInstance* Caster() const;        // or none
  UnitInstance* EffectedUnit() const;  // or none

  void ApplyFirstStack();
  void ApplyRepeatedStack();
  // Its end, now.
  void ProcessBuffExpire();

  void OnUpdate() override;
  void OnDestroy() override;

 protected:
  virtual void OnFirstStack() {}
  virtual void OnEffectTick() {}

 private:
  void Leave();

  double m_ExpiredTime = 0, m_NextTickTime = 0;
  bool m_IsActive = false;
};

}  // namespace game
