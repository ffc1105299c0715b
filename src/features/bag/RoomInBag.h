#pragma once

#include <vector>

namespace game {

struct RewardData;

// Whether the bag takes so many more cards. If not, the player is told, and offered a larger one.
//   if (!HasRoomInBag(count)) return;
bool HasRoomInBag(int cards);
// … all cards among these rewards, which come so many times.
bool HasRoomInBag(const std::vector<RewardData>& rewards, int times = 1);

}  // namespace game
