#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace game {

// The player's main squads as the server was last told, or told itself: by their numbers, the cards. So a
// login tells what is new there from what the player is just choosing.
struct FormationsOnServer {
  std::map<int, std::vector<int64_t>> Cards;
};

}  // namespace game
