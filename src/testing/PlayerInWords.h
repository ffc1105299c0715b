#pragma once

#include <map>
#include <string>

namespace game {

// Each thing by its name. The same player, logged in anew, is told in the same words.
struct PlayerInWords {
  PlayerInWords();  // as the game knows him now

  // All that he has, and how far he has come; and what he has done and may still do today, as far as the game
  // has been told.
  std::map<std::string, std::string> Goods, Doings;
};

}  // namespace game
