/*
 * Gives each player a calendar of recurring events, which last seven days and come back 28 days
 * after their last start. Plans are registered by Event's constructor and shared by all players,
 * while the dates are kept with the player. Calendar() brings the dates up to date before handing
 * them out, so lookups, finds and the answer to the game all go through it rather than read the
 * kept list.
 */
#include "features/events/ActivityCommands.h"
#include "foundation/TimeUtils.h"
#include "player.pb.h"
#include "server/Answer.h"
#include "server/Event.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

std::map<int, Event::Plan>& Plans() {
  static std::map<int, Event::Plan> plans;
  return plans;
}

void Schedule(Player& player, Activity& event, int id, int64_t start) {
  constexpr int64_t length = 7 * Day;
  event.Clear();
  event.set_actid(id);
  event.set_starttime(start);
  event.set_endtime(start + length);
  Plans().at(id).Begin(player, event);
}

// On which the player came, or whole periods after it. His calendar knows when new events join it.
int64_t FirstDay(const google::protobuf::RepeatedPtrField<Activity>& calendar) {
  if (calendar.empty()) return game::TimeUtils::GetTimeMS() / Day * Day;
  // If the first entry's plan has FirstDay 8 and it starts on day 107, the player came on day 100.
  return calendar[0].starttime() - (Plans().at(calendar[0].actid()).FirstDay - 1) * Day;
}

// Has the next time of each event, or the present one.
google::protobuf::RepeatedPtrField<Activity>& Calendar(Player& player) {
  constexpr int64_t period = 28 * Day;
  const int64_t now = game::TimeUtils::GetTimeMS();
  auto& calendar = *player.Kept<ActivityListResponse>().mutable_activitylist();
  const int64_t firstDay = FirstDay(calendar);
  for (const auto& [id, plan] : Plans()) {
    const auto event = std::ranges::find(calendar, id, &Activity::actid);
    if (event == calendar.end()) {
      Schedule(player, *calendar.Add(), id, firstDay + (plan.FirstDay - 1) * Day);
    } else if (now >= event->endtime()) {
      // A copy, because Schedule clears the entry in place while its old start is still needed.
      const Activity last = *event;
      // An event of days 0 to 7, looked at on day 40, has missed one period and starts next on day
      // 56. Periods missed entirely get neither Begin nor End.
      const int64_t missed = (now - last.endtime()) / period;
      plan.End(player, last);
      Schedule(player, *event, id, last.starttime() + (missed + 1) * period);
    }
  }
  return calendar;
}

bool HasBegun(const Activity& event) {
  return event.starttime() <= game::TimeUtils::GetTimeMS();
}

const Visit passTime([](Player& player, int64_t) { Calendar(player); });

const Answer events(game::GetActivityListCommand, [](Player& player, const auto&, auto& reply) {
  for (const Activity& event : Calendar(player))
    if (HasBegun(event)) *reply.add_activitylist() = event;
});

}  // namespace

Event::Event(int id, Plan plan) {
  Plans().emplace(id, std::move(plan));
}

Activity* Event::FindNow(Player& player, int id) {
  for (Activity& event : Calendar(player))
    if (event.actid() == id && HasBegun(event)) return &event;
  return nullptr;
}

Activity& Event::Now(Player& player, int id) {
  Activity* event = FindNow(player, id);
  if (!event) throw Refusal(Gone);
  return *event;
}

void Event::GiveFinds(Player& player, BattleEndResponse& reply) {
  // With Battles 5 and Offset 2 the item comes at a win count of 2, 7, 12 and so on. Battles must
  // not be 0.
  const int won = player.Kept<MyInfoResponse>().wincount();
  for (const Activity& event : Calendar(player))
    if (HasBegun(event))
      for (const Find& find : Plans().at(event.actid()).Finds)
        if (won % find.Battles == find.Offset) player.Give({ItemType, find.Item, 1}, reply);
}

}  // namespace server
