#include "model/AddUp.h"

#include <algorithm>

#include "model/RewardData.h"

namespace game {

std::vector<RewardData> AddUp(const std::vector<RewardData>& rewards) {
  constexpr ERewardType countable[] = {ERewardType::ResourceType, ERewardType::ItemType, ERewardType::Relic,
                                       ERewardType::AuraType};
  std::vector<RewardData> sums;
  for (const RewardData& reward : rewards) {
    const auto known = std::ranges::find_if(sums, [&](const RewardData& other) {
      return other.RewardType == reward.RewardType && other.RewardId == reward.RewardId;
    });
    if (known == sums.end() || std::ranges::count(countable, reward.RewardType) == 0)
      sums.push_back(reward);
    else
      known->Count += reward.Count;
  }
  return sums;
}

}  // namespace game
