/*
 * Defines the commands for the events, each with its name on the server and a handler that writes
 * the reply into the player's records. The handlers change the stored messages in place through
 * Activity, Tree and Flowers, and pass rewards to RewardManager. The header has to be included
 * here: its extern declarations give these constants external linkage, without which other files
 * could not link to them.
 */
#include "features/events/ActivityCommands.h"

#include "activity.pb.h"
#include "activity_flowers.pb.h"
#include "activity_list.pb.h"
#include "features/events/PlayerActivities.h"
#include "features/events/PlayerSignActivity.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"

namespace game {

namespace {

::Activity& Activity(ActivityTag tag) {
  return PlayerData::Get().Record<PlayerActivities>().Of(tag);
}

::ChristmasTree& Tree() {
  // The mutable accessor creates an empty tree when there is none yet, so handlers can write
  // without asking first. The same goes for the flowers.
  return *Activity(ActivityTag::ChristmasTreeActivity).mutable_christmastree();
}

::ActivityFlowerInfo& Flowers() {
  return *Activity(ActivityTag::SendFlowerActivity).mutable_flowerinfo();
}

// Of those that the game knows.
void UpdateAllPKInfo(const Messages<::ValentinePkInfo>& votes) {
  // Only the count is copied, so the other fields of a known entry stay. An id that is not in the
  // list is skipped, not added.
  for (const ::ValentinePkInfo& news : votes)
    for (::ValentinePkInfo& known : *Flowers().mutable_info())
      if (known.id() == news.id()) known.set_count(news.count());
}

void UpdateOneNPC(const ::ActivityFlowerIntimacy& news) {
  // Here the whole entry is replaced; an unknown id is skipped as well.
  for (::ActivityFlowerIntimacy& known : *Flowers().mutable_intimacy())
    if (known.id() == news.id()) known = news;
}

}  // namespace

const Command<Nothing, ActivityListResponse> GetActivityListCommand(
    "activity_list.getAll",
    [](const auto& reply) {
      PlayerData::Get().Record<PlayerActivities>().HandlePlayerActivities(reply.activitylist());
    },
    {.HasSpinner = false});

const Command<Nothing, ChristmasRouletteStartResponse> ChristmasRouletteStartCommand(
    "activity_list.turn",
    [](const auto& reply) {
      // The prize is booked without a window, which would give it away before the wheel stops.
      RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
      auto& wheel = *Activity(ActivityTag::ChristmasRouletteActivity).mutable_christmasroulette();
      // A whole wheel in the reply replaces the stored one. Otherwise the index is added, but only
      // once: if 3 is in the list already, it stays there a single time.
      if (reply.has_christmasroulette())
        wheel = reply.christmasroulette();
      else if (std::ranges::count(wheel.receiveindex(), reply.index()) == 0)  // a login may have told it
        wheel.add_receiveindex(reply.index());
    },
    {.SpinnerDelay = 0, .Costs = Payment::CountsForNoTask});

// The reply brings the whole tree, so nothing is added up here.
const Command<ChristmasTreeAddExpRequest, ChristmasTreeAddExpResponse> ChristmasTreeAddExpCommand(
    "activity_list.treeAddExp", [](const auto& reply) { Tree() = reply.christmastree(); },
    {.Costs = Payment::CountsForNoTask});

const Command<ChristmasTreeGetRewardRequest, ChristmasTreeGetRewardResponse> ChristmasTreeGetRewardCommand(
    "activity_list.getTreeReward", [](const auto& reply) {
      // The reward is handled while the stored tree is still the old one; the new one follows.
      RewardManager::HandleRewardList(reply.rewardlist());
      Tree() = reply.christmastree();
    });

const Command<Nothing, ChristmasTreeGetLevelRewardResponse> ChristmasTreeGetLevelRewardCommand(
    "activity_list.getTreeLevelReward", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      Tree() = reply.christmastree();
    });

const Command<ActivityFlowerSendFlowerRequest, ActivityFlowerSendFlowerResponse> SendFlowerCommand(
    "activity_flower.send", [](const auto& reply) {
      RewardManager::HandleRewardList(reply.rewardlist());
      // A reply brings one intimacy, for whoever got the flowers, but the counts of several.
      UpdateOneNPC(reply.intimacy());
      UpdateAllPKInfo(reply.info());
    });

// The list of received rewards is replaced before the reward is handled, so whatever reads it
// meanwhile finds this one taken.
const Command<ActivityFlowerGetRewardRequest, ActivityFlowerGetRewardResponse> GetFlowerRewardCommand(
    "activity_flower.getCountReward", [](const auto& reply) {
      *Flowers().mutable_receivedlist() = reply.receivedlist();
      RewardManager::HandleRewardList(reply.rewardlist());
    });

const Command<Nothing, ActivityFlowerPkInfoResponse> GetFlowePKInfoCommand("activity_flower.updatePkInfo",
                                                                           [](const auto& reply) {
                                                                             // Refreshes the counts alone, and without a spinner,
                                                                             // so the player is not held up by it.
                                                                             UpdateAllPKInfo(reply.info());
                                                                           },
                                                                           {.HasSpinner = false});

const Command<Nothing, SignActivityResponse> GetSignActivityCommand("activity.sign", [](const auto& reply) {
  PlayerData::Get().Record<PlayerSignActivity>().Load(reply.info());
});

const Command<ReceiveSignRequest, ReceiveSignResponse> ReceiveSignActivityRewardCommand(
    "activity.receiveSign", [](const auto& request, const auto& reply) {
      // The day is marked from the request, which names the id and the day that were asked for;
      // the reply is used for the rewards alone. Marking comes first, so the day already counts as
      // received while they are handled.
      PlayerData::Get().Record<PlayerSignActivity>().OnUpdateSignActivityInfo(request.id(), request.day());
      RewardManager::HandleRewardList(reply.rewardlist());
    });

}  // namespace game
