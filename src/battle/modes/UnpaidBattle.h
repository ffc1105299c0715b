#pragma once

class BattleEndRequest;

namespace game {

// What is still to be told of a battle, until the player has what it brings. Should the game end before that,
// the next run reports the battle; the server pays it once. It is kept from its beginning on, at first as one
// that the player has left.
struct UnpaidBattle {
  static void Keep(const ::BattleEndRequest& report);
  static void Forget();
  // From "Battle" to the server's answer. A run that ends in between has paid for nothing: the next one takes
  // the battle back.
  static void SetAsked(bool isAsked);
};

}  // namespace game
