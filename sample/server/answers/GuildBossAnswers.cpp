#include "battle.pb.h"
#include "engine/core/DateTime.h"
#include "features/guildboss/GuildBossPrototype.h"
#include "features/guildboss/GuildBossRankDialog.h"
#include "features/guildboss/GuildBossScoreRewardPrototype.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "foundation/TimeUtils.h"
#include "guildBoss.pb.h"
#include "guildWork.pb.h"
#include "model/Price.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Guilds.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/View.h"

namespace server {

namespace {

bool IsWaiting(const ::GuildBoss& boss, const game::GuildBossScoreRewardPrototype& present) {
  return boss.score() >= present.Integral && std::ranges::count(boss.receiveid(), present.Id) == 0;
}

// Presents that were earned and not taken come by mail.
void EndWeek(Player& player, ::GuildBoss& boss) {
  constexpr int leftLying = 5;
  std::vector<int> rewards;
  for (const auto& present : game::GuildBossScoreRewardPrototypeDatas)
    if (IsWaiting(boss, present))
      rewards.insert(rewards.end(), present.Rewards.begin(), present.Rewards.end());
  if (!rewards.empty()) SendMail(player, leftLying, rewards);
  boss.clear_score();
  boss.clear_receiveid();
}

// One battle comes back a day. A clock that was set back takes none away.
::GuildBoss& BossOf(Player& player) {
  constexpr int forNewcomers = 2;
  auto& kept = player.Kept<::GuildBossWeek>();
  ::GuildBoss& boss = *kept.mutable_boss();
  const int64_t now = game::TimeUtils::GetTimeMS(), day = now / Day;
  if (kept.day() == 0)
    boss.set_battlecount(game::PlayerGuildBoss::MaxGuildBossBattleCount() - forNewcomers);
  else if (day > kept.day())
    boss.set_battlecount(static_cast<int>(std::max<int64_t>(boss.battlecount() - (day - kept.day()), 0)));
  kept.set_day(day);
  if (kept.week() != WeekOf(now)) EndWeek(player, boss);
  kept.set_week(WeekOf(now));
  return boss;
}

const Answer tell(game::GetGuildBossInfoCommand, [](Player& player, const auto&, auto& reply) {
  GuildOf(player);
  *reply.mutable_guildboss() = BossOf(player);
});

const Answer claim(game::GetGuildGuildBossRewardCommand,
                   [](Player& player, const auto& request, auto& reply) {
                     ::GuildBoss& boss = BossOf(player);
                     const auto* present = game::GuildBossScoreRewardPrototypeDatas.Find(request.id());
                     if (!present || boss.score() < present->Integral) throw Refusal(NotReached);
                     if (!IsWaiting(boss, *present)) throw Refusal(AlreadyTaken);
                     boss.add_receiveid(present->Id);
                     player.GiveRewards(present->Rewards, reply);
                   });

// --- The battle ---

void Begin(Player& player, const BattleStartRequest&, BattleStartResponse& reply) {
  GuildOf(player);
  const int fought = BossOf(player).battlecount();
  if (fought >= game::PlayerGuildBoss::MaxGuildBossBattleCount()) throw Refusal(NoMoreToday);
  player.Pay(game::Price::Rising("GuildBossTicket", fought), reply);
  const game::GuildBossPrototype& row = game::GuildBossPrototypeDatas[1];
  AddEnemy(row.Tower, row.Level, row.Stars, reply);
}

void Count(Player& player, const BattleStartRequest&, int battles) {
  CountToday(BossOf(player), battles);
}

void End(Player& player, const BattleStartRequest&, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  constexpr int damageForPoint = 100;
  ::GuildBoss& boss = BossOf(player);
  boss.set_score(boss.score() + report.battleupdate().damage() / damageForPoint);
  if (!WasLeft(report)) player.GiveReward(game::PlayerGuildBoss::Pay, reply);
}

const BattleMode battle(GUILD_BOSS, {.Begin = &Begin, .Count = &Count, .End = &End});

// --- The rankings ---

// What a squad with cards of this level does in one battle.
double PointsFor(double cardLevel) {
  constexpr double atLevel10 = 300, growth = 1.55;
  return atLevel10 * std::pow(cardLevel / 10, growth);
}

// Since Monday.
double DaysOfWeek() {
  const int64_t now = game::TimeUtils::GetTimeMS();
  return static_cast<double>((now - FirstMonday) % (7 * Day)) / Day;
}

// Inhabitants fight once on each of their days, as soon as they are awake.
double PointsOf(const Inhabitant& person) {
  const auto now = engine::DateTime::Now();
  const int today = now.DayOfWeek() == 0 ? 7 : now.DayOfWeek();
  int battles = 0;
  for (int day : person.Row.Ints("days"))
    if (day < today || (day == today && now.Hour() >= person.Row["awake"].At(0).At(0).AsInt())) ++battles;
  return std::floor(battles * PointsFor(person.Row.Int("cardLevel")));
}

double PointsOf(Player& player) {
  return player.Person ? PointsOf(*player.Person) : static_cast<double>(BossOf(player).score());
}

double PointsOf(Players& players, const ::KeptGuild& guild) {
  constexpr double cardsForGuildLevel = 3;
  const double ofStranger = std::floor(DaysOfWeek() * PointsFor(guild.hall().level() * cardsForGuildLevel));
  double points = guild.strangers() * ofStranger;
  for (const ::GuildMemberInfo& member : guild.hall().members()) {
    Player* player = players.FindByUid(member.uid());
    points += player ? PointsOf(*player) : ofStranger;
  }
  return points;
}

template <class Ranks>
void Sort(Ranks& ranks) {
  std::ranges::stable_sort(ranks, std::greater(), [](const auto& rank) { return rank.score(); });
  int place = 0;
  for (auto& rank : ranks) rank.set_rank(++place);
}

const Answer ranks(game::GetGuildBossRankCommand, [](Player& player, const auto& request, auto& reply) {
  const bool isPersonal = request.type() == static_cast<int>(game::BossRankType::Personal);
  for (const ::KeptGuild& guild : AllGuilds(player.Everybody)) {
    if (!isPersonal) {
      ::GuildBossRank& rank = *reply.add_bossrank();
      rank.set_guildid(guild.hall().uuid());
      rank.set_name(guild.hall().name());
      rank.set_icon(guild.hall().icon());
      rank.set_iconbg(static_cast<float>(guild.hall().iconbg()));
      rank.set_level(guild.hall().level());
      rank.set_membercount(guild.hall().members_size() + guild.strangers());
      rank.set_score(PointsOf(player.Everybody, guild));
      continue;
    }
    for (const ::GuildMemberInfo& member : guild.hall().members()) {
      Player* other = player.Everybody.FindByUid(member.uid());
      const double points = other ? PointsOf(*other) : 0;
      if (points == 0) continue;
      ::PlayerGuildBossRank& rank = *reply.add_playerrank();
      Describe(*other, rank);
      rank.set_score(points);
    }
  }
  Sort(*reply.mutable_playerrank());
  Sort(*reply.mutable_bossrank());
});

}  // namespace

}  // namespace server
