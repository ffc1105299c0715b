/*
 * Binds the rogue-like requests to the server's message names and says what their answers change.
 * Answers that alter a map, and the two pushes, go to the RougeLikeDataManager picked by the map's
 * id. Rewards in an answer are handed to RewardManager before the map is updated. At login and
 * each day the main map is fetched again.
 */
#include "features/waysdown/RougeLikeCommands.h"

#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "guildPush.pb.h"
#include "model/FeatureFetch.h"
#include "model/RewardManager.h"
#include "net/Push.h"
#include "rouge.pb.h"

namespace game {

const Command<RougeInfoRequest, RougeInfoResponse> GetRougeLikeInfoCommand(
    "rouge.info", [](const auto& request, const auto& reply) {
      RougeLikeDataManager::Of(request.id()).OnSetAllRougeInfo(reply);
    });

// The last step speaks for the whole request: the manager sends anything but a walk as soon as it
// is added, so an npc's action stands at the end. There must be at least one step for rbegin to
// point at, which the manager sees to by starting a list with its first step.
static void TakeActions(const ::RougeActionRequest& request, const ::RougeActionResponse& reply) {
  const ::ActionInfo& last = *request.move().rbegin();
  if (!reply.reward().reward().empty()) {
    RewardManager::HandleRewardList(reply.reward());
    // The rewards are noted under the npc of that last step.
    RougeLikeRecords::AddRewards(reply.reward(), last.npcid());
  }
  // The player's place is taken over only if an npc may have moved him: his own steps the game has made
  // already.
  RougeLikeDataManager::Of(request.id())
      .OnUpdateActionResponse(reply, {.IsMove = last.actiontype() == ::INTERACTION});
}
// Both commands send the same message and share a handler; they differ in the spinner, which
// walking does without.
const Command<RougeActionRequest, RougeActionResponse> RougeActionCommand("rouge.action", &TakeActions);
const Command<RougeActionRequest, RougeActionResponse> RougeWalkCommand("rouge.action", &TakeActions,
                                                                        {.HasSpinner = false});

const Command<RougeBuyHpRequest, RougeBuyHpResponse> RougeBuyHpCommand(
    "rouge.buyHp",
    [](const auto& request, const auto& reply) {
      // Takes over the lives and the count of purchases, and leaves the rest of the map alone.
      RougeLikeDataManager::Of(request.id()).OnLifeBought(reply);
    },
    {.Costs = Payment::CountsForNoTask});

// This command and the next have no handler here, so it is for the sender to take the answer.
const Command<RougeGetBuffRequest, RougeGetBuffResponse> RougeGetBuffCommand("rouge.getBuff");
const Command<RougeLookPlayerRequest, RougeLookPlayerResponse> RougeLikeLookPlayerCommand(
    "rouge.lookPlayerFormation");

const Command<RougeSkipRequest, RougeSkipResponse> RougeLikeSkipCommand(
    "rouge.skip",
    [](const auto& request, const auto& reply) {
      RewardManager::HandleRewardList(reply.reward());
      // The answer holds a whole info, so the map is set from it just as after rouge.info.
      RougeLikeDataManager::Of(request.id()).OnSetAllRougeInfo(reply.info());
    },
    {.Costs = Payment::CountsForNoTask});

namespace {

const Push<::RougeActionResponse> rougeAction("push.rougeAction", [](const auto& push) {
  RougeLikeDataManager::Of(push.id()).OnUpdateActionResponse(push);
});

// The push carries the map's id as playid, the same number that Of takes elsewhere.
const Push<::GuildRougeBossHpPush> chief("guildPush.rougeLikeBossHp", [](const auto& push) {
  RougeLikeDataManager::Of(push.playid()).OnUpdateBossHpForEvent(push);
});

// Each day a candle comes back.
const FeatureFetch today(
    FunctionType::ROUGELIKE,
    [] { RougeLikeDataManager::Of(RougeLikeDataManager::WaysDown).OnGetRougeInfo(); },
    FeatureFetch::AtLoginAndEachDay);

}  // namespace

}  // namespace game
