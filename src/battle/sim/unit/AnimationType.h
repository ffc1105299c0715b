#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What the model of a unit can be asked to do.
ENUM(AnimationType, Attack, Walk, Idle, Death, Knockback, Special, Attack_Alt, Walk_Alt, Idle_Alt, Death_Alt,
     Knockback_Alt, Special_Alt, Attack_Loop, Skill, Skill_Alt, Skill_Loop, Skill_Alt_Loop, None = 255);

}  // namespace game
