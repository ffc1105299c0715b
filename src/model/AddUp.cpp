/*
 * Goes through the rewards once and keeps the sums in the order in which each pair of type and id
 * first came.
 */
#include "model/AddUp.h"

#include <algorithm>

#include "model/RewardData.h"

namespace game {

std::vector<RewardData> AddUp(const std::vector<RewardData>& rewards) {
  constexpr ERewardType withLevels[] = {ERewardType::HeroType, ERewardType::TailorUnit, ERewardType::Equip};
  std::vector<RewardData> sums;
  for (const RewardData& reward : rewards) {
    const auto known = std::ranges::find_if(sums, [&](const RewardData& other) {
      return other.RewardType == reward.RewardType && other.RewardId == reward.RewardId;
    });
    // Items 5 x2 and 5 x3 become 5 x5, while two equal Equip rewards remain two entries.
    if (known == sums.end() || std::ranges::count(withLevels, reward.RewardType) > 0)
      sums.push_back(reward);
    else
      known->Count += reward.Count;
  }
  return sums;
}

}  // namespace game
