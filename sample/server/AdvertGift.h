#pragma once

#include "advert.pb.h"
#include "server/Player.h"

namespace server {

// What an advert brings, in one entry of any .cpp file of the server. The parameter is what the game had the
// advert shown for:
//   const AdvertGift purse(7, [](Player& player, const std::string&, AdvertInfoPush& reward) {
//     player.Give({ItemType, 2013, 1}, reward);
//   });
class AdvertGift {
 public:
  using Steps = void (*)(Player& player, const std::string& parameter, AdvertInfoPush& reward);
  AdvertGift(int adId, Steps steps);

  static void Give(Player& player, int adId, const std::string& parameter, AdvertInfoPush& reward);
};

}  // namespace server
