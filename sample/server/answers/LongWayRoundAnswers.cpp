/*
 * Keeps the daily and weekly scores of an endless battle mode, settles its battles and gives out
 * its rewards. Requests and battle steps reach the kept EndlessInfo through Today, which first
 * closes the day, and if need be the week, for those whose day is over. Begin checks the day's
 * count and sets up the enemies, End turns the report into a score, and Sweep scores the week's
 * best again without a fight. The day's best score decides which presents can be taken.
 */
#include "endless.pb.h"
#include "features/campaign/StoryStages.h"
#include "features/longwayround/EndLessModePrototype.h"
#include "features/longwayround/EndLessModeRankPrototype.h"
#include "features/longwayround/EndLessModeRewardPrototype.h"
#include "features/longwayround/PlayerEndless.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Ranks.h"

namespace server {

namespace {

// By the player's level.
int GroupOf(Player& player) {
  constexpr std::array firstLevels = {14, 17, 20, 23, 27};
  const int level = player.Kept<Init>().playerlevel();
  // Counts the thresholds at or below the level: 13 gives group 1, 14 gives 2, 19 gives 3, and 27
  // or more gives 6.
  return 1 + static_cast<int>(std::ranges::upper_bound(firstLevels, level) - firstLevels.begin());
}

constexpr int Letter = 17;

// An area of 0 means that no week was begun yet. One millisecond is taken off because a reset time
// exactly at the turn of the week still belongs to the week before.
bool IsWeekOver(const EndlessInfo& last) {
  return last.endlessareaid() == 0 ||
         WeekOf(last.nextresettime() - 1) != WeekOf(game::TimeUtils::GetTimeMS());
}

void SendPrize(Player& player) {
  const EndlessInfo& week = player.Kept<EndlessInfo>();
  const RankInfo place = PlaceOf(player, game::PlayerEndless::RankingOf(week));
  const auto* prize = game::EndLessModeRankDatas.FindFirst(
      [&place](const auto& row) { return Holds(row.RankPercent, place); });
  if (prize) SendMail(player, Letter, RewardsOfGroup(*prize, week.endlessareaid()));
}

// Those that the player has reached today, one of them or all. From now on they are his.
std::vector<int> TakePresents(EndlessInfo& today, int id = 0) {
  std::vector<int> rewards;
  for (const game::EndLessModeRewardPrototype& present : game::EndLessRewardsModeDatas) {
    if ((id != 0 && id != present.Id) || today.maxscore() < present.RewardNeedScore ||
        std::ranges::count(today.rewardid(), present.Id) > 0)
      continue;
    // Marked as taken right here, so the caller must give or mail whatever is returned, or it is
    // lost.
    today.add_rewardid(present.Id);
    const std::vector<int>& own = RewardsOfGroup(present, today.endlessareaid());
    rewards.insert(rewards.end(), own.begin(), own.end());
  }
  return rewards;
}

void BeginDay(Player& player) {
  auto& today = player.Kept<EndlessInfo>();
  // Must come before the resets, since it needs the old day's best score, taken ids and area.
  if (const std::vector<int> left = TakePresents(today); !left.empty()) SendMail(player, Letter, left);
  today.set_battlecount(0);
  today.set_maxscore(0);
  today.clear_rewardid();
  if (IsWeekOver(today)) {
    today.set_weekmaxscore(0);
    today.set_endlessareaid(GroupOf(player));
  }
  BeginsNewDay(today);
}

EndlessInfo& Today(Player& player) {
  const std::vector<Player*> all = WhoseDayIsOver<EndlessInfo>(player);
  // Two passes, because BeginDay sets week scores to 0: in a single one, later players would be
  // ranked against scores already wiped.
  for (Player* one : all)
    if (IsWeekOver(one->Kept<EndlessInfo>())) SendPrize(*one);
  for (Player* one : all) BeginDay(*one);
  return player.Kept<EndlessInfo>();
}

const Answer today(game::GetEndLessInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Today(player); });

const Answer claim(game::GetEndlessRewardCommand, [](Player& player, const auto& request, auto& reply) {
  auto& today = Today(player);
  // Read before TakePresents, which adds the id itself.
  const bool isTaken = std::ranges::count(today.rewardid(), request.id()) > 0;
  const std::vector<int> rewards = TakePresents(today, request.id());
  if (rewards.empty()) throw Refusal(isTaken ? AlreadyTaken : NotReached);
  player.GiveRewards(rewards, reply);
  *reply.mutable_info() = today;
});

void CheckCount(const EndlessInfo& today) {
  if (today.battlecount() >= game::EndLessModeDatas[1].BattleLimit) throw Refusal(NoMoreToday);
}

void Begin(Player& player, const BattleStartRequest&, BattleStartResponse& reply) {
  const EndlessInfo& today = Today(player);
  CheckCount(today);
  // The area was set when the week began, so rising in level meanwhile does not change the
  // enemies.
  for (const auto& [unit, level, star] : game::EndlessEnemies(today.endlessareaid()))
    AddEnemy(unit, level, star, reply);
}

// By rules of {seconds for each step, points for each step}.
int64_t PointsFor(double seconds, const std::vector<int>& rule) {
  // Rounds up the points, not the steps: with {2, 5}, 3 seconds make 7.5 points, so 8.
  return rule.size() < 2 ? 0 : static_cast<int64_t>(std::ceil(seconds / rule[0] * rule[1]));
}

int64_t ScoreOf(const BattleEndRequest& report) {
  const game::EndLessModePrototype& battle = game::EndLessModeDatas[1];
  // Time past the limit earns nothing. With a limit of 120, a win after 90 seconds counts 90 for
  // the base rule and 30 for the extra one, a defeat 90 and 0.
  const double seconds = std::min<double>(static_cast<double>(report.battletime()) / 1000, battle.LimitTime);
  const BattleUpdate& end = report.battleupdate();
  const int64_t across = int64_t{end.endlessunitcount()} * battle.UnitScore.at(0) +
                         int64_t{end.endlessherocount()} * battle.UnitScore.at(1);
  const double early = report.iswin() ? std::max(battle.LimitTime - seconds, 0.) : 0;
  return PointsFor(seconds, battle.BaseTimeScore) + PointsFor(early, battle.ExtraTimeScore) + across;
}

void Count(Player& player, const BattleStartRequest&, int battles) {
  CountToday(Today(player), battles);
}

template <class Reply>
void Score(Player& player, int64_t score, Reply& reply) {
  EndlessInfo& today = Today(player);
  today.set_maxscore(std::max(today.maxscore(), score));
  today.set_weekmaxscore(std::max(today.weekmaxscore(), score));
  *reply.mutable_endlessinfo() = today;
}

void End(Player& player, const BattleStartRequest&, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  Score(player, ScoreOf(report), reply);
}

void Sweep(Player& player, const BattleSweepRequest&, BattleSweepResponse& reply) {
  EndlessInfo& today = Today(player);
  CheckCount(today);
  if (!game::PlayerEndless::IsSweepWorthIt(today)) throw Refusal(NotReached);
  CountToday(today, 1);
  // The week's best becomes the day's best as well, so a sweep can bring presents within reach.
  Score(player, today.weekmaxscore(), reply);
}

const BattleMode longWay(ENDLESS, {.Begin = &Begin, .Count = &Count, .End = &End, .Sweep = &Sweep});

}  // namespace

}  // namespace server
