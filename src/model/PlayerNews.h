#pragma once

#include <string>

#include "engine/core/Event.h"

namespace game {

// Something of the player's has changed. What shows it on the screen is a Refreshed (ui/Refreshed.h), and
// needs no listener.
class PlayerNews {
 public:
  // A reply or a push of the server was applied: told once for each, with its name.
  static engine::Event<const std::string&>& Applied();
  static void TellApplied(const std::string& name);

  // The server's news, changes of PlayerData and marks in SettingUtil are told already. This is for what else
  // changes at home.
  static void Tell();
  // Higher after each of them.
  static int64_t Count();
};

}  // namespace game
