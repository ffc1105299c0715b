#include "model/RewardData.h"
#include "model/RewardHandler.h"

namespace game {

static RewardLook LookOfResource(const RewardData& reward) {
  return RewardHandler::LookOfResource(reward.RewardId);
}

const RewardHandler experience(ERewardType::GuildExp, {.Look = &LookOfResource});
const RewardHandler resource(ERewardType::GuildResource, {.Look = &LookOfResource});

}  // namespace game
