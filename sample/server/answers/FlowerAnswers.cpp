/*
 * Runs the event in which two friends compete for flowers. The player's gifts are kept for each
 * friend in the event's list of intimacy, and Count makes the public votes from them and from
 * invented ones. Requests go through State, which counts anew each time, because the invented
 * votes grow with the clock. When the event ends, End sends by mail the rewards that weren't taken
 * and perhaps a prize for the winner.
 */
#include "features/events/ActivityCommands.h"
#include "features/events/FlowerLevelPrototype.h"
#include "features/events/FlowerPKPrototype.h"
#include "features/events/FlowerTimesPrototype.h"
#include "features/events/PlayerActivities.h"
#include "foundation/TimeUtils.h"
#include "server/Answer.h"
#include "server/Event.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

constexpr int Poppy = 60009, Bluebell = 60010;
constexpr int Flowers = static_cast<int>(game::ActivityTag::SendFlowerActivity);

// The flowers of players who don't exist, by the time since the event began. The two friends take turns in
// having slightly more.
int GivenByOthers(const Activity& event, int friendId) {
  constexpr int64_t minute = 60'000, period = 28 * Day;
  // Held within the event, so the votes stand still after its end.
  const int64_t until = std::clamp(game::TimeUtils::GetTimeMS(), event.starttime(), event.endtime());
  // Ids of different parity, such as 1 and 2, never lead at the same time, and the lead changes
  // when the start falls into the next period of 28 days.
  const bool isAhead = (event.starttime() / period + friendId) % 2 == 0;
  // Only whole minutes count. After 100 minutes the one ahead has 181 flowers and the other 178.
  return static_cast<int>((until - event.starttime()) / minute * (isAhead ? 181 : 178) / 100);
}

void Count(Activity& event) {
  ActivityFlowerInfo& state = *event.mutable_flowerinfo();
  // The votes are built from nothing, so counting again doesn't add anything twice. The list of
  // intimacy isn't touched, and references into it stay valid.
  state.clear_info();
  for (const ActivityFlowerIntimacy& one : state.intimacy()) {
    ValentinePkInfo& votes = *state.add_info();
    votes.set_id(one.id());
    votes.set_count(GivenByOthers(event, one.id()) + one.totalflowercount());
  }
}

ActivityFlowerInfo& State(Player& player) {
  Activity& event = Event::Now(player, Flowers);
  Count(event);
  return *event.mutable_flowerinfo();
}

void Begin(Player&, Activity& event) {
  for (const game::FlowerPKPrototype& row : game::FlowerPKDatas) {
    ActivityFlowerIntimacy& one = *event.mutable_flowerinfo()->add_intimacy();
    one.set_id(row.Id);
    one.set_level(1);
  }
  Count(event);
}

const Visit followVotes([](Player& player, int64_t) {
  if (Event::FindNow(player, Flowers)) State(player);
});

// Flowers for both friends together, which is what the rewards ask for.
int GivenBy(const ActivityFlowerInfo& state) {
  int count = 0;
  for (const ActivityFlowerIntimacy& one : state.intimacy()) count += one.totalflowercount();
  return count;
}

bool IsTaken(const ActivityFlowerInfo& state, int id) {
  return std::ranges::count(state.receivedlist(), id) > 0;
}

void End(Player& player, const Activity& event) {
  // The event can't be changed here, so the final count is made on a copy.
  Activity last = event;
  Count(last);
  const ActivityFlowerInfo& state = last.flowerinfo();
  // All that was reached but not taken goes into a single letter.
  std::vector<int> rewards;
  for (const game::FlowerTimesPrototype& row : game::FlowerTimesDatas)
    if (GivenBy(state) >= row.Times && !IsTaken(state, row.Id))
      rewards.insert(rewards.end(), row.Reward.begin(), row.Reward.end());
  if (!rewards.empty()) SendMail(player, Event::LeftLying, rewards);

  constexpr int prize = 14;  // a letter
  // With equal votes, the first in the list wins.
  const auto winner = std::ranges::max_element(state.info(), {}, &ValentinePkInfo::count);
  if (winner == state.info().end()) return;
  const game::FlowerPKPrototype& row = game::FlowerPKDatas[winner->id()];
  // The prize depends on how many flowers the player gave in all, not on whether he gave them to
  // the winner.
  if (GivenBy(state) >= row.RequireVoteNum) SendMail(player, prize, row.WinReward);
}

const Event flowerQuarrel(
    Flowers, {.FirstDay = 29, .Begin = &Begin, .End = &End, .Finds = {{Poppy, 2}, {Bluebell, 2, 1}}});

// Each level of friendship brings something, the first one with the first flower.
void Befriend(Player& player, ActivityFlowerIntimacy& one, int count,
              ActivityFlowerSendFlowerResponse& reply) {
  // Reads the level at the moment of the call, so it must come after set_level.
  auto thank = [&] {
    const game::FlowerLevelPrototype& level = game::FlowerLevelDatas[one.level()];
    player.GiveRewards(one.id() == 1 ? level.NPC1Reward : level.NPC2Reward, reply);
  };
  // Asked before the count rises, as afterwards no gift would look like the first.
  if (one.totalflowercount() == 0) thank();
  one.set_totalflowercount(one.totalflowercount() + count);
  one.set_exp(one.exp() + count);
  // One gift can bring several levels, and what is left over stays. If levels 1 and 2 need 10 and
  // 20, a first gift of 35 thanks for levels 1, 2 and 3 and leaves 5. An Exp of 0 marks the last
  // level and ends the loop.
  for (int needed; (needed = game::FlowerLevelDatas[one.level()].Exp) > 0 && one.exp() >= needed;) {
    one.set_exp(one.exp() - needed);
    one.set_level(one.level() + 1);
    thank();
  }
}

const Answer give(game::SendFlowerCommand, [](Player& player, const auto& request, auto& reply) {
  // The later call of State in this loop brings the new flowers into the votes of the reply.
  for (ActivityFlowerIntimacy& one : *State(player).mutable_intimacy()) {
    if (one.id() != request.id()) continue;
    player.Pay(game::FlowerPKDatas[one.id()].VoteItem, reply, request.count());
    Befriend(player, one, request.count(), reply);
    reply.set_flowercount(request.count());
    *reply.mutable_intimacy() = one;
    *reply.mutable_info() = State(player).info();
    return;
  }
  throw Refusal(NotYet);
});

// The game asks for them by itself, until it knows that the event is over.
const Answer votes(game::GetFlowePKInfoCommand, [](Player& player, const auto&, auto& reply) {
  // Once the event is over, the reply stays empty instead of being a refusal.
  if (Event::FindNow(player, Flowers)) *reply.mutable_info() = State(player).info();
});

const Answer take(game::GetFlowerRewardCommand, [](Player& player, const auto& request, auto& reply) {
  ActivityFlowerInfo& state = State(player);
  const game::FlowerTimesPrototype* row = game::FlowerTimesDatas.Find(request.id());
  if (!row || GivenBy(state) < row->Times) throw Refusal(NotYet);
  // The id is recorded right after this, so each reward can be taken once, and End leaves it out
  // of the letter.
  if (IsTaken(state, row->Id)) throw Refusal(AlreadyTaken);
  state.add_receivedlist(row->Id);
  player.GiveRewards(row->Reward, reply);
  *reply.mutable_receivedlist() = state.receivedlist();
});

}  // namespace

}  // namespace server
