#pragma once

#include <vector>

namespace game {

struct RewardData;

// Joins equal rewards into one with the sum of their amounts. Cards and gear stay one by one, as each
// has its own level.
std::vector<RewardData> AddUp(const std::vector<RewardData>& rewards);

}  // namespace game
