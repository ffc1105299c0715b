#pragma once

#include "battle/sim/BattleId.h"

namespace engine {
class Localizer;
}

namespace game {

// "Meant for level 15": how strong a squad should be there. Nothing where the kind of battle doesn't say.
void ShowMeantFor(engine::Localizer& line, const BattleId& battle);

}  // namespace game
