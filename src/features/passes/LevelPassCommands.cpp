/*
 * Sends the level pass's two requests and books their replies in the player's record, so that
 * reward states computed from it change with the reply.
 */
#include "features/passes/LevelPassCommands.h"

#include "battleToken.pb.h"
#include "features/passes/PlayerLevelPass.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

const Command<Nothing, DiamondBattleLevelTokenResponse> BuyLevelPassCommand(
    "battleLevelToken.diamond", [](const auto& reply) {
      // The cost comes from the reply, not from the price shown before.
      PlayerData::Get().SpendPlayerRes(reply.costlist());
      PlayerData::Get().Record<PlayerLevelPass>().Load(reply.battletokeninfo());
    });

const Command<ReceiveBattleLevelTokenRewardRequest, ReceiveBattleLevelTokenRewardResponse>
    ReceiveLevelPassCommand("battleLevelToken.receiveReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      // The id is a row's Id, as GetRewardState looks it up.
      PlayerData::Get().Record<PlayerLevelPass>().HandleReceiveReward(request.id());
    });

}  // namespace game
