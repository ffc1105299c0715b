#pragma once

#include "model/Refusal.h"

namespace game {

struct RewardData;

// None when the bag takes so many more cards. Else the player is told, and offered a larger one.
//   if (WhyNoRoomInBag(count).Tell()) return;
Refusal WhyNoRoomInBag(int cards);
// For all cards among these rewards, which come so many times.
Refusal WhyNoRoomInBag(const std::vector<RewardData>& rewards, int times = 1);

}  // namespace game
