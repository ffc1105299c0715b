#pragma once

#include "battle/actions/ActiveBuff.h"

namespace game {

// Hurts its unit little by little, or heals it. Put on again it only lasts longer.
class DotEffect : public ActiveBuff {
 public:
  float TotalDamage = 0;  // over its whole duration
  game::DamageType DamageType = game::DamageType::physical;
  FIELDS(ActiveBuff, TotalDamage, DamageType)

 protected:
  void OnFirstStack() override;
  void OnEffectTick() override;

 private:
  float m_DamagePerTick = 0;
};

}  // namespace game
