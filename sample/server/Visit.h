#pragma once

#include "server/Player.h"

namespace server {

// What time brings to a player who is there, in one entry of any .cpp file of the server. He is asked for it
// when he comes, and every few seconds:
//   const Visit letters([](Player& player, int64_t lastSeen) { … });
// When he was last seen is a stamp of the server's clock; 0 for somebody new.
class Visit {
 public:
  using Steps = void (*)(Player& player, int64_t lastSeen);
  explicit Visit(Steps steps);

  static void TakeAll(Player& player);
};

}  // namespace server
