/*
 * Defines the social design tables, each keyed by Id and bound to its name in the data, and looks
 * up the next social reward for a player's points.
 */
#include "data/DesignTable.h"
#include "features/social/GamePushNoticePrototype.h"
#include "features/social/MailPrototype.h"
#include "features/social/PlayerAvatarIconPrototype.h"
#include "features/social/PlayerIconPrototype.h"
#include "features/social/SocialRewardPrototype.h"

namespace game {

DESIGN_TABLE(GameNoticeDatas, "td_notice_data", Id, Replace)
DESIGN_TABLE(MailDatas, "td_mail_data", Id, Refuse)
DESIGN_TABLE(PlayerAvatarIconDatas, "td_avatar_frame_data", Id, Refuse)
DESIGN_TABLE(PlayerIconDatas, "td_player_icon_data", Id, Refuse)
OLD_DESIGN_TABLE(SocialRewards, "qm_social_reward_data", "SocialRewards", Id, Append)

const SocialRewardPrototype* FindNextSocialReward(int points, const std::vector<std::string>& claimed) {
  // Goes by the table's order. With 30 points a row for 20 is passed over even if unclaimed, while
  // one for 30 or 50 fits.
  return SocialRewards.FindFirst([&](const SocialRewardPrototype& reward) {
    return std::ranges::count(claimed, reward.Id) == 0 && reward.SpForReward >= points;
  });
}

}  // namespace game
