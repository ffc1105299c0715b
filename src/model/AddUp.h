#pragma once

#include <vector>

namespace game {

struct RewardData;

// Several times the same thing is more of it. Each card is somebody, though.
std::vector<RewardData> AddUp(const std::vector<RewardData>& rewards);

}  // namespace game
