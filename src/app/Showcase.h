#pragma once

#include <string>

namespace app {

// For whoever works on a dialog, a screen or a lesson: opens it by the name of its class, of its state or of
// its step, once the sample's player is logged in.
class Showcase {
 public:
  // One after the other.
  static void Open(const std::vector<std::string>& names);
  // Goes into a battle: "1-1-2" in the story, "Tower-7" … The player's squad for it fights, or his first
  // one; by itself where that is possible.
  static void Fight(const std::string& battle);
  // The player is past the title.
  static bool IsInGame();
  // A dialog or a screen is in front.
  static bool IsOpen(const std::string& name);
  // The dialog or the battle is not there yet.
  static bool IsWaiting();
  // Whether it has been open for long enough that nothing moves any more.
  static bool HasSettled();
};

}  // namespace app
