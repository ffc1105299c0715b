#pragma once

#include <map>
#include <string>

namespace game {

// All that the game knows of what the player has, has done, and may still do today: each thing by its name.
// The same player, logged in anew, is told in the same words.
std::map<std::string, std::string> PlayerInWords();

}  // namespace game
