#pragma once

#include "battle/sim/BattleId.h"

namespace game {

// Adverts that help in a battle. Who struggles with a stage of the story is offered a full pot of mana; who
// has all its stars, more pay. Each has a button, and is offered on the way into battle.
struct BattleAdverts {
  static constexpr int PlayByItself = 2, FullPot = 3, MorePay = 4, StartOver = 8;

  static bool IsFullPotOffered(const BattleId& battle);
  static bool IsMorePayOffered(const BattleId& battle);
  // Whether a battle that goes badly can begin anew.
  static bool IsStartOverOffered(const BattleId& battle);
  // Whether he has watched the advert for it.
  static bool BeginsWithFullPot(const BattleId& battle);
  static int RateOfPay();  // how often the next battle pays its gold
};

}  // namespace game
