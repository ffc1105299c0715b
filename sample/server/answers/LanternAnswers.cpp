#include "activity.pb.h"
#include "features/events/ActivityCommands.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/SevendayRewardPrototype.h"
#include "foundation/TimeUtils.h"
#include "server/AdvertGift.h"
#include "server/Answer.h"
#include "server/Event.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

constexpr int LanternWeek = 101;  // not among the events that the game numbers

SignActivityInfo& Lanterns(Player& player) {
  return *player.Kept<SignActivityResponse>().mutable_info(0);
}

const std::vector<int>& Gifts(const SignActivityInfo& lanterns) {
  return game::SevendayRewardDatas[lanterns.id()].Rewards;
}

bool IsTaken(const SignActivityInfo& lanterns, int day) {
  return std::ranges::count(lanterns.receiveid(), day) > 0;
}

void HangUp(Player& player, Activity&) {
  auto& row = player.Kept<SignActivityResponse>();
  row.Clear();
  row.add_info()->set_id(1);
}

// Those after the last visit wait, too.
void TakeDown(Player& player, const Activity&) {
  const SignActivityInfo& lanterns = Lanterns(player);
  if (lanterns.loginday() == 0) return;  // he has seen none of them
  std::vector<int> gifts;
  for (int day = 1; day <= std::ssize(Gifts(lanterns)); ++day)
    if (!IsTaken(lanterns, day)) gifts.push_back(Gifts(lanterns)[day - 1]);
  if (!gifts.empty()) SendMail(player, Event::LeftLying, gifts);
}

const Event lanternWeek(LanternWeek, {.FirstDay = 8, .Begin = &HangUp, .End = &TakeDown});

// One for each day of the event. Who comes again finds those of the days that he missed, too.
void Light(Player& player, int64_t) {
  const Activity* event = Event::FindNow(player, LanternWeek);
  if (event)
    Lanterns(player).set_loginday(
        static_cast<int>((game::TimeUtils::GetTimeMS() - event->starttime()) / Day + 1));
}
const Visit light(&Light);

const Answer lanterns(game::GetSignActivityCommand, [](Player& player, const auto&, auto& reply) {
  Light(player, 0);  // a new day may have begun just now
  if (Event::FindNow(player, LanternWeek)) reply = player.Kept<SignActivityResponse>();
});

// A row of the reward table.
int Take(Player& player, int id, int day) {
  Event::Now(player, LanternWeek);
  SignActivityInfo& lanterns = Lanterns(player);
  if (id != lanterns.id() || day < 1 || day > lanterns.loginday()) throw Refusal(NotYet);
  if (IsTaken(lanterns, day)) throw Refusal(AlreadyTaken);
  lanterns.add_receiveid(day);
  return Gifts(lanterns)[day - 1];
}

const Answer take(game::ReceiveSignActivityRewardCommand,
                  [](Player& player, const auto& request, auto& reply) {
                    const int reward = Take(player, request.id(), request.day());
                    if (request.day() < Lanterns(player).loginday()) throw Refusal(NotYet);
                    player.GiveReward(reward, reply);
                  });

// One of a day before needs an advert, or waits for the end of the week.
const AdvertGift late(15, [](Player& player, const std::string& lantern, AdvertInfoPush& reward) {
  const auto [id, day] = game::MissedPresent::From(lantern);
  player.GiveReward(Take(player, id, day), reward);
});

}  // namespace

}  // namespace server
