/*
 * Keeps a player's daily chapters and runs the battles in them. Whatever needs the state goes
 * through Today, which builds a new day once the reset time has come; the enemies are set at that
 * moment from the player's best cards and the defeats carried over. Begin refuses resting cards
 * and used up tries, Count books the tries, and End either pays and lets the squad rest or makes
 * the enemies weaker. References from Today point into the kept state, so changes made through
 * them last.
 */
#include "dailyStory.pb.h"
#include "features/challenges/MonsterCards.h"
#include "features/todaystrouble/DailyPvePrototype.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/NewDay.h"

namespace server {

namespace {

struct Strength {
  int Level, Stars;
};

// Of the player's best cards, as many as a squad has: leaving them at home makes no day easier.
Strength BestSquad(Player& player) {
  // A star ranks like four levels: level 40 with 2 stars counts 48 and goes before level 45 with
  // none.
  constexpr int size = 6, levelsForAStar = 4;
  const auto& all = player.Kept<Init>().hero();
  std::vector<Hero> cards(all.begin(), all.end());
  std::ranges::stable_sort(cards, std::greater(),
                           [](const Hero& card) { return card.herolevel() + levelsForAStar * card.star(); });
  // At least one card stays, a default one if the player has none, so the division below never
  // meets a zero.
  cards.resize(std::clamp<size_t>(cards.size(), 1, size));
  Strength sum{};
  for (const Hero& card : cards) {
    sum.Level += card.herolevel();
    sum.Stars += card.star();
  }
  const int count = static_cast<int>(cards.size());
  return {sum.Level / count, std::max(sum.Stars / count, 1)};
}

// Those of a trouble that isn't won yet count on: there are only a few tries a day.
int DefeatsUntil(const GetDailyStoryInfoResponse& yesterday, int trouble) {
  // A chapter that was won yesterday, or that is new, starts without defeats.
  for (const DailyStoryInfo& known : yesterday.dailystoryinfo())
    if (known.chapterid() == trouble && known.wincount() == 0) return known.failcount();
  return 0;
}

void BeginDay(GetDailyStoryInfoResponse& today, const Strength& squad, int64_t now) {
  const GetDailyStoryInfoResponse yesterday = std::exchange(today, {});
  // The first whole day after now. At exactly midnight it is the following one, so the reset
  // always lies ahead.
  today.set_nextresettime((now / Day + 1) * Day);
  for (const game::DailyPvePrototype& row : game::DailyPveDatas) {
    DailyStoryInfo& chapter = *today.add_dailystoryinfo();
    chapter.set_chapterid(row.Id);
    chapter.set_failcount(DefeatsUntil(yesterday, row.Id));
    // The levels stored here already hold the help for the defeats carried over, so CountDefeat
    // may take off just what comes on top.
    for (const game::StoryEnemy& enemy : game::Weakened(game::DailyEnemies(row, squad.Level, squad.Stars),
                                                        game::ChallengeHelpAfter(chapter.failcount()))) {
      chapter.add_level(enemy.Level);
      chapter.add_star(enemy.Star);
    }
  }
}

GetDailyStoryInfoResponse& Today(Player& player) {
  auto& today = player.Kept<GetDailyStoryInfoResponse>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now >= today.nextresettime()) BeginDay(today, BestSquad(player), now);
  return today;
}

DailyStoryInfo& Today(Player& player, int chapter) {
  for (DailyStoryInfo& known : *Today(player).mutable_dailystoryinfo())
    if (known.chapterid() == chapter) return known;
  throw Refusal(Gone);
}

const Answer today(game::GetDailyStoryInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Today(player); });

void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const DailyStoryInfo& battle = Today(player, request.chapterid());
  if (battle.battlecount() >= game::PlayerDailyStories::DailyBattlesADay()) throw Refusal(NoMoreToday);
  // A card that rests after one chapter is barred from the others too.
  for (const DailyStoryInfo& chapter : Today(player).dailystoryinfo())
    for (int64_t uuid : request.herouuid())
      if (std::ranges::count(chapter.herouuid(), uuid) > 0) throw Refusal(NoMoreToday);
  AddMonsters(game::DailyEnemies(battle), reply);
}

void Count(Player& player, const BattleStartRequest& begun, int battles) {
  CountToday(Today(player, begun.chapterid()), battles);
}

void CountDefeat(DailyStoryInfo& trouble) {
  const int before = trouble.failcount();
  trouble.set_failcount(before + 1);
  // Just the growth of the help: if it goes from 2 to 3, the levels drop by 1, and none falls
  // below 1.
  const int weaker = game::ChallengeHelpAfter(before + 1) - game::ChallengeHelpAfter(before);
  for (int& level : *trouble.mutable_level()) level = std::max(level - weaker, 1);
}

// Whoever has won. After a defeat the same squad may try again.
void LetRest(const BattleStartRequest& squad, Player& player, DailyStoryInfo& trouble) {
  // Cards for which IsTower holds don't rest and can fight again the same day.
  for (const Hero& card : player.Kept<Init>().hero())
    if (std::ranges::count(squad.herouuid(), card.uuid()) > 0 && !game::HeroData(card).IsTower())
      trouble.add_herouuid(card.uuid());
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  const bool isWon = report.iswin();
  DailyStoryInfo& chapter = Today(player, begun.chapterid());
  chapter.set_wincount(chapter.wincount() + isWon);
  if (isWon) {
    const bool hasBegunToday = chapter.battlecount() > 0;  // or before midnight, and they are rested by now
    if (hasBegunToday) LetRest(begun, player, chapter);
    player.GiveRewards(game::DailyPveDatas[begun.chapterid()].StarsRewards, reply);
  } else {
    CountDefeat(chapter);
  }
  *reply.mutable_dailystoryinfo() = chapter;
}

const BattleMode daily(DAILY_STORY, {.Begin = &Begin, .Count = &Count, .End = &End});

}  // namespace

}  // namespace server
