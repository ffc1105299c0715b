#pragma once

#include "battle/actions/ActiveBuff.h"
#include "engine/fsm/Parameter.h"

namespace game {

// What an action changes of the buff that it gives. What isn't set stays as its template has it.
struct ActiveBuffPrototype {
  std::string Tag;
  std::optional<bool> IsDisabler, ResetDurationOnStack;
  std::optional<float> EffectDuration, EffectTickDeltaTime;
  std::string AttachedVfx;
  std::optional<bool> ResetAnimationOnDisable, IsDeBuff;
  // Of a DotEffect.
  std::optional<game::DamageType> DamageType;
  std::optional<float> TotalDamage;
};

class ActiveBuffUtils {
 public:
  // A template of "battle/buffs", such as DEBUFF_Basic_Disable; none when there is none.
  static const ActiveBuff* FindTemplate(const std::string& name);
  // A unit keeps only one buff of a tag. Another one from its own side makes that last longer; one from an
  // enemy changes nothing. Answers the buff that the unit has then; none when it can't have one.
  static ActiveBuff* ApplyBuff(UnitInstance* target, UnitInstance* caster, const ActiveBuff* original,
                               const engine::fsm::VariableEntries& variables = {},
                               const ActiveBuffPrototype& changes = {});
  static bool HasBuff(const UnitInstance& unit, const std::string& tag);
  static void ClearBuffsWithTag(UnitInstance* unit, const std::string& tag);
};

}  // namespace game
