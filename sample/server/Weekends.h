#pragma once

#include "server/Players.h"

class RougeInfoResponse;

namespace server {

// Weeks begin on Mondays at four in the morning, and are counted.
int64_t WeekOfMap(int64_t time);
int64_t BeginningOf(int64_t week);

// From Friday noon on, each guild has a map for itself: Many Feet or Big Hats, in turn.
struct Weekend {
  static Weekend Next();  // or the one that is on
  explicit Weekend(int64_t week) : Week(week) {}

  int64_t Week;
  int Map() const;
  int64_t Start() const;
  int64_t End() const { return BeginningOf(Week + 1); }
  bool IsOn() const;
};

// The lives that the chief there has left; all members of the player's guild take them from him together.
// Refuses while no weekend is on.
int LivesOfChief(Player& player);
// The player has taken so many lives from the chief. All members hear of it, and get their share with the
// last one.
int StrikeChief(Player& player, int falls);
// What the others see of him then.
void ShowChief(int lives, ::RougeInfoResponse& ways);

}  // namespace server
