#pragma once

#include <cstdint>
#include <map>
#include <vector>

namespace game {

class PlayerData;

// The player's main squads as the server was last told, or told itself: by their numbers, the cards. So a
// login tells what is new there from what the player is just choosing. The same of his arena's defence.
struct FormationsOnServer {
  std::map<int, std::vector<int64_t>> Cards;
  std::vector<int64_t> Defence;

  // By the server. What the player is choosing now stays, unless that is new.
  static void TellDefence(PlayerData& player, const std::vector<int64_t>& heroUuids);
};

}  // namespace game
