#pragma once

namespace game {

// How often the player has bought today what gets dearer each time:
// PlayerData::Get().Record<PlayerPurchases>().
struct PlayerPurchases {
  int BuyPhySicalTimes = 0;
  int BuySkipTimes = 0;  // ferry tokens
  int BuyArenaTicketTimers = 0;
};

}  // namespace game
