/*
 * Defines the table of social rewards and finds the first one, in table order, that is unclaimed
 * and asks for at least the given points.
 */
#include "data/DesignTable.h"
#include "features/older/social/SocialRewardPrototype.h"

namespace game {

OLD_DESIGN_TABLE(SocialRewards, "qm_social_reward_data", "SocialRewards", Id, Append)

const SocialRewardPrototype* FindNextSocialReward(int points, const std::vector<std::string>& claimed) {
  return SocialRewards.FindFirst([&](const SocialRewardPrototype& reward) {
    return std::ranges::count(claimed, reward.Id) == 0 && reward.SpForReward >= points;
  });
}

}  // namespace game
