#include "features/goodmorning/SignInCommands.h"
#include "activity.pb.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

const Command<Nothing, SevenDayInfoResponse> GetSignInInfoCommand(
    "activity.sevenDayInfo",
    [](const auto& reply) { PlayerData::Get().Record<PlayerSignIn>().HandleSignInInfo(reply); });

const Command<ReceiveSevenDayRewardRequest, ReceiveSevenDayRewardResponse> ReceiveSignInRewardCommand(
    "activity.receiveSevenDayReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerSignIn>().HandleReceiveSignInReward(request.day());
    });

}  // namespace game
