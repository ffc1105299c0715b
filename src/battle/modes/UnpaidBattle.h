#pragma once

class BattleEndRequest;

namespace game {

// A battle that has ended, until the player has what it brings. Should the game end before that, the next run
// reports the battle again; the server pays it once.
struct UnpaidBattle {
  static void Keep(const ::BattleEndRequest& report);
  static void Forget();
};

}  // namespace game
