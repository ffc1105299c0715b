#pragma once

namespace game {

// Sends the errors of the console to the publisher, once a player has logged in: a few, and not all of a long
// one.
class ErrorReport {
 public:
  static void Start();
};

}  // namespace game
