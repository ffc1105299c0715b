#pragma once

#include <string>

namespace app {

// Plays as an impatient player would: skips films, lets the army fight by itself and fast, taps what the
// screen offers as the next step, and now and then something else. All taps take the way of a real finger.
class AutoPlayer {
 public:
  // Until a dialog or a screen of that name has come.
  static void PlayUntil(const std::string& name);
  // Until so many battles are over. After each it tells what the game takes of memory.
  static void PlayBattles(int count);
  // Only the battles, which pass eight times as fast; all else is left to the person who plays.
  static void FightFast();
  static bool IsOver();
};

}  // namespace app
