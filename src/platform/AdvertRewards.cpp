/*
 * Hands out an advert's reward, whether it was skipped or watched: both commands end in
 * TakeReward, which updates the player's records, runs the follow-ups for that advert and then
 * shows the goods. The follow-ups come from AdvertFollowUp objects, which add themselves to one
 * shared map.
 */
#include "platform/AdvertRewards.h"

#include "advert.pb.h"
#include "base.pb.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "platform/AdTipsDialog.h"
#include "platform/AppEventLogTraceManager.h"
#include "platform/PlayerAdverts.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// Filled while the program starts.
std::multimap<int, AdvertFollowUp::Steps>& FollowUps() {
  // Built at the first call, so objects in other .cpp files can register in whatever order their
  // statics are set up.
  static std::multimap<int, AdvertFollowUp::Steps> followUps;
  return followUps;
}

void TakeReward(const ::AdvertInfoPush& info, std::string parameter) {
  if (parameter == NoParameter) parameter.clear();
  PlayerData& player = PlayerData::Get();
  int adId = info.advert().id();
  // The records change first, so that the follow-ups below already see the new state.
  player.Record<PlayerAdverts>().Refresh(info.advert());
  if (info.has_buff()) player.UpdatePrivilege(info.buff());
  if (auto* offer = DialogManager::FindDialog<AdTipsDialog>()) offer->DestroyDialog();
  RewardDisplay window;
  for (const auto& [id, steps] : FollowUps())
    if (id == adId)
      engine::Guarded([&, follow = steps] { follow({adId, parameter, info.rewardlist(), window}); });
  // The follow-ups may have changed the window by reference, so it is handed over only after them.
  RewardManager::HandleRewardList(info.rewardlist(), std::move(window));
  // Skipped adverts count for this task too, while only watched ones reach LogWatchADEvent.
  player.OnUpdateTaskCount({ETaskType::WatchAd});
  EventManager::QueueEvent(WatchADEvent{});
}

// Not ready stays silent because Claim asks again.
void OnPullRefused(const ::Error* error) {
  if (!error || error->code() != AdvertNotReady) CommandBase::ShowError(error);
}

}  // namespace

const Command<SkipAdvertRequest, SkipAdvertResponse> SkipAdCommand(
    "advert.skipAdvert",
    [](const auto& request, const auto& reply) { TakeReward(reply.info(), request.param()); });

const Command<GetAdvertPushInfo, LookAdvertInfo> PullAdAwardCommand(
    "advert.getAdvertPushInfo",
    [](const auto& request, const auto& reply) {
      TakeReward(reply.info(), request.param());
      AppEventLogTraceManager::LogWatchADEvent(reply.info().advert().id());
    },
    {.Fail = &OnPullRefused});

AdvertFollowUp::AdvertFollowUp(std::initializer_list<int> adIds, Steps steps) {
  for (int adId : adIds) FollowUps().emplace(adId, steps);
}

}  // namespace game
