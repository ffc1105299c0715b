#include "activity.pb.h"
#include "advert.pb.h"
#include "features/goodmorning/SignInCommands.h"
#include "features/goodmorning/SignInPrototype.h"
#include "foundation/TimeUtils.h"
#include "resource.pb.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/NewDay.h"

namespace server {

namespace {

constexpr int Double = 7;  // an advert

using Mornings = SevenDayInfoResponse;

// After the last round that one comes again, with the days that the player has come since.
void BeginNextRound(Mornings& mornings, int daysOfLast) {
  mornings.clear_receiveday();
  if (game::FindSignInPrototypeListFromRound(mornings.round() + 1).empty())
    mornings.set_loginday(mornings.loginday() - daysOfLast);
  else
    mornings.set_round(mornings.round() + 1);
}

// Each day on which the player comes brings one present more. They wait: a round ends when he has taken all.
Mornings& Today(Player& player) {
  auto& mornings = player.Kept<Mornings>();
  if (mornings.round() == 0) mornings.set_round(1);
  const int64_t now = game::TimeUtils::GetTimeMS();
  auto& counted = player.Kept<Resource>();  // its message has no place for the time
  if (now / Day > counted.lastrefreshtime() / Day) {
    counted.set_lastrefreshtime(now);
    mornings.set_loginday(mornings.loginday() + 1);
  }
  const auto days = game::FindSignInPrototypeListFromRound(mornings.round());
  if (!days.empty() && mornings.loginday() > days.back()->Id &&
      mornings.receiveday_size() == std::ssize(days))
    BeginNextRound(mornings, static_cast<int>(days.size()));
  return mornings;
}

const game::SignInPrototype& Take(Player& player, int day) {
  Mornings& mornings = Today(player);
  const game::SignInPrototype* row = game::SignInDatas.Find(day);
  if (!row || row->Round != mornings.round() || day > mornings.loginday()) throw Refusal(NotYet);
  if (std::ranges::count(mornings.receiveday(), day) > 0) throw Refusal(AlreadyTaken);
  mornings.add_receiveday(day);
  return *row;
}

const Answer mornings(game::GetSignInInfoCommand,
                      [](Player& player, const auto&, auto& reply) { reply = Today(player); });

const Answer present(game::ReceiveSignInRewardCommand, [](Player& player, const auto& request, auto& reply) {
  player.GiveRewards(Take(player, request.day()).RewardIds, reply);
});

const AdvertGift twoPresents(Double, [](Player& player, const std::string& day, AdvertInfoPush& reward) {
  const game::SignInPrototype& row = Take(player, std::atoi(day.c_str()));
  if (row.AdDouble != Double) throw Refusal(NotYet);
  player.GiveRewards(row.RewardIds, reward, 2);
});

}  // namespace

}  // namespace server
