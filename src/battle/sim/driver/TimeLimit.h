#pragma once

namespace game {

class BattleInstance;

// So many seconds a battle lasts at most; those of the story have no end.
float TimeLimitOf(const BattleInstance& battle);

}  // namespace game
