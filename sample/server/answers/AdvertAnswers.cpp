/*
 * Hands out what the player gets for watching an advert, or for skipping it with a ticket. Both
 * answers end in GiveReward, which checks the daily limit and the pause, runs the gift registered
 * for that advert and then notes the view. The notes are kept in Init, where RenewAdverts must
 * have added an entry first, since an advert without one is refused.
 */
#include "battle.pb.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "platform/ADManager.h"
#include "platform/ADPrototype.h"
#include "platform/AdvertRewards.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/NewDay.h"
#include "server/Tasks.h"

namespace server {

namespace {

constexpr int LastAdvertSeen = 60;

std::map<int, AdvertGift::Steps>& Gifts() {
  static std::map<int, AdvertGift::Steps> gifts;
  return gifts;
}

AdvertInfo* Find(Player& player, int adId) {
  for (AdvertInfo& advert : *player.Kept<Init>().mutable_advertinfo())
    if (advert.id() == adId) return &advert;
  return nullptr;
}

// What a battle has brought, which waits to be taken. Of gold and the like there is three times as much.
const AdvertGift moreOfABattle(10, [](Player& player, const std::string&, AdvertInfoPush& reward) {
  // The exchange empties the waiting list, so that the same rewards can't be taken a second time.
  auto waiting = std::exchange(player.Kept<BattleAcceptRewardResponse>(), {});
  for (const ::Reward& each : waiting.reward().reward())
    player.Give({each.type(), each.id(), static_cast<int>(each.rewardcount())}, reward,
                each.type() == ResourceType ? 3 : 1);
});

// The player's clock may be ahead a little.
bool IsResting(const AdvertInfo& advert, const game::ADPrototype& row) {
  constexpr int64_t second = 1000;
  // With a CD of 30 the advert is refused until 29 seconds after the last look.
  return game::TimeUtils::GetTimeMS() < advert.lastlooktime() + (row.CD - 1) * second;
}

const game::ADPrototype* FindRow(int adId) {
  return game::AdDatas.FindFirst([&](const game::ADPrototype& each) { return each.AdId == adId; });
}

// A real server hears from the network whether the advert was watched.
void GiveReward(Player& player, int adId, const std::string& parameter, AdvertInfoPush& reward) {
  AdvertInfo* advert = Find(player, adId);
  const game::ADPrototype* row = FindRow(adId);
  // A MaxTimes of 0 means that there is no daily limit.
  if (!advert || !row || (row->MaxTimes > 0 && advert->lookcount() >= row->MaxTimes) ||
      IsResting(*advert, *row))
    throw Refusal(LastAdvertSeen);
  // Comes before the view is noted: if no gift is registered, this throws and the view isn't
  // counted.
  AdvertGift::Give(player, adId, parameter, reward);
  advert->set_lookcount(advert->lookcount() + 1);
  advert->set_lastlooktime(game::TimeUtils::GetTimeMS());
  // Watching uses up the free first skip too.
  advert->set_isfirst(false);
  *reward.mutable_advert() = *advert;
  CountForTasks(player, {game::ETaskType::WatchAd});
}

const Answer watch(game::PullAdAwardCommand, [](Player& player, const auto& request, auto& reply) {
  GiveReward(player, request.adid(), request.param(), *reply.mutable_info());
});

const Answer skip(game::SkipAdCommand, [](Player& player, const auto& request, auto& reply) {
  const AdvertInfo* advert = Find(player, request.advertid());
  const game::ADPrototype* row = FindRow(request.advertid());
  // Has to be read before GiveReward, which clears isfirst.
  const bool isFree = advert && advert->isfirst() && row && row->FirstFree == 1;
  if (!isFree) player.Pay({ItemType, game::ADManager::SkipTicket, 1}, reply);
  GiveReward(player, request.advertid(), request.param(), *reply.mutable_info());
});

}  // namespace

AdvertGift::AdvertGift(int adId, Steps steps) {
  // A later gift for the same advert replaces the earlier one.
  Gifts()[adId] = steps;
}

void AdvertGift::Give(Player& player, int adId, const std::string& parameter, AdvertInfoPush& reward) {
  auto gift = Gifts().find(adId);
  if (gift == Gifts().end())
    throw engine::ArgumentError("the sample server has no AdvertGift for " + std::to_string(adId));
  gift->second(player, parameter, reward);
}

// Each can be watched again on the next day.
void Player::RenewAdverts() {
  for (const game::ADPrototype& row : game::AdDatas) {
    AdvertInfo* advert = Find(*this, row.AdId);
    if (!advert) {
      advert = Kept<Init>().add_advertinfo();
      advert->set_id(row.AdId);
      advert->set_isfirst(true);
    }
    // Compares day numbers, not hours: a look at 23:50 no longer counts at 0:10. The time of the
    // last look stays, so the pause goes on past midnight.
    if (advert->lastlooktime() / Day < game::TimeUtils::GetTimeMS() / Day) advert->set_lookcount(0);
  }
}

}  // namespace server
