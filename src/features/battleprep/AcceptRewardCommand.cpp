#include "features/battleprep/AcceptRewardCommand.h"

#include "battle.pb.h"
#include "features/battleprep/UnpaidBattle.h"
#include "model/RewardManager.h"

namespace game {

const Command<Nothing, BattleAcceptRewardResponse> AcceptRewardCommand(
    "battle.acceptReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.reward(), {.OpenWnd = false});
      UnpaidBattle::Forget();
    });

}  // namespace game
