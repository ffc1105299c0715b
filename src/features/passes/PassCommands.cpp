/*
 * Defines the requests of all three passes and what their replies change. A claim hands out its
 * rewards and then marks the step as taken in the pass's record, while the replies about a pass as
 * a whole replace that record's state through its load method. Only the story pass asks for more
 * after a claim, since its steps change from stage to stage.
 */
#include "features/passes/PassCommands.h"

#include "battleToken.pb.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/passes/StoryPassPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

// Load overwrites both lists of taken steps and the flags, so the reply has to carry the full
// state of the pass.
const Command<Nothing, DiamondBattleLevelTokenResponse> BuyLevelPassCommand(
    "battleLevelToken.diamond",
    [](const auto& reply) { PlayerData::Get().Record<PlayerLevelPass>().Load(reply.battletokeninfo()); });

const Command<ReceiveBattleLevelTokenRewardRequest, ReceiveBattleLevelTokenRewardResponse>
    ReceiveLevelPassCommand("battleLevelToken.receiveReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerLevelPass>().HandleReceiveReward(request.id());
    });

const Command<Nothing, StoryBattleTokenInfo> StoryPassInfoCommand(
    "battleStoryToken.info",
    [](const auto& reply) { PlayerData::Get().Record<PlayerStoryPass>().Load(reply); });

const Command<ReceiveBattleStoryTokenRewardRequest, ReceiveBattleStoryTokenRewardResponse>
    ReceiveStoryPassRewardCommand("battleStoryToken.receiveReward",
                                  [](const auto& request, const auto& reply) {
                                    // The rewards are handled before the stage is compared, so the
                                    // early return below skips only the marking, not the rewards.
                                    RewardManager::HandleRewardList(reply.rewardlist());
                                    auto& pass = PlayerData::Get().Record<PlayerStoryPass>();
                                    // After a lost line the login may have told of the next stage already.
                                    if (StoryPassDatas[request.id()].Stage != pass.Stage) return;
                                    // Must precede the count below. With 10 steps and 9 taken, the
                                    // last claim makes it 10 >= 10 and the info is fetched;
                                    // counted before, it would be 9 and nothing would follow.
                                    // ReceiveId suffices for the count, as each claim adds to it.
                                    pass.HandleReceiveReward(request.id());
                                    // The server may go on with the next stage of the pass.
                                    if (std::ssize(pass.ReceiveId) >= std::ssize(pass.Steps()))
                                      StoryPassInfoCommand.Fetch();
                                  });

const Command<ReceiveBattleTokenRewardRequest, ReceiveBattleTokenRewardResponse> WarTokenReceiveRewardCommand(
    "battleToken.receiveReward", [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      // Here the id is a level, not a row's Id: PlayerWarToken looks up its taken steps by level.
      PlayerData::Get().Record<PlayerWarToken>().UpdateWarTokenReceived(request.id());
    });

// Serves two cases in PlayerWarToken: the second row has been paid for, or a day has begun after
// the season's end. Either way the reply replaces level, experience, season and taken steps.
const Command<Nothing, RechargeBattleTokenResponse> WarTokenRechargeCommand(
    "battleToken.recharge", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerWarToken>().LoadPlayerWarTokenList(reply.battletokeninfo());
    });

const Command<Nothing, RechargeBattleLevelTokenResponse> LevelPassRechargeCommand(
    "battleLevelToken.recharge", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerLevelPass>().Load(reply.battletokeninfo());
    });
// The reply may carry another stage; Load sets it together with the taken steps, so that both
// belong to the same stage.
const Command<Nothing, RechargeBattleStoryTokenResponse> StoryPassRechargeCommand(
    "battleStoryToken.recharge", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      PlayerData::Get().Record<PlayerStoryPass>().Load(reply.battletokeninfo());
    });

}  // namespace game
