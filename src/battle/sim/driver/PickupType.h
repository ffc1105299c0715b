#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What a fallen unit may leave on the road.
ENUM(PickupType, Mana, Frenzy, Charm, Repulse, Freeze, Gold, Unit, TimeBonus, ScoreMult, ChallengeLife,
     UnitFragment);

}  // namespace game
