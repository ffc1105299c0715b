/*
 * Books the rewards in the reply without opening a window, and after that forgets the unpaid
 * battle.
 */
#include "battle/modes/AcceptRewardCommand.h"

#include "battle.pb.h"
#include "battle/modes/UnpaidBattle.h"
#include "model/RewardManager.h"

namespace game {

const Command<Nothing, BattleAcceptRewardResponse> AcceptRewardCommand(
    "battle.acceptReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.reward(), {.OpenWnd = false});
      UnpaidBattle::Forget();
    });

}  // namespace game
