#pragma once

#include "battle/sim/army/ArmyInstance.h"
#include "engine/io/Json.h"

namespace game {

// An army of the present battle as it was at first. One without cards is written as its design.
engine::Json WriteArmy(const ArmyInstance& army);
engine::Pin<ArmyInstance> ReadArmy(const engine::Json& json, bool isPlayer);

}  // namespace game
