#include "boss.pb.h"
#include "features/somebodylarge/BossLevelPrototype.h"
#include "features/somebodylarge/BossRankPrototype.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Ranks.h"

namespace server {

namespace {

void SendPrize(Player& player) {
  constexpr int letter = 16;
  const RankInfo place = PlaceOf(player, WORLD_BOSS_RANK);
  const auto* prize =
      game::BossRankDatas.FindFirst([&place](const auto& row) { return Holds(row.RankPercent, place); });
  if (prize) SendMail(player, letter, prize->Reward01);
}

void BeginDay(Player& player) {
  auto& today = player.Kept<BossInfoResponse>();
  BeginsNewDay(today);
  player.Kept<RankInfo>().clear_score();
  today.set_level(std::max(today.level(), 1));
  today.set_bosscount(0);
}

BossInfoResponse& Today(Player& player) {
  const std::vector<Player*> all = WhoseDayIsOver<BossInfoResponse>(player);
  for (Player* one : all) SendPrize(*one);
  for (Player* one : all) BeginDay(*one);
  return player.Kept<BossInfoResponse>();
}

const Answer today(game::GetBossInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Today(player); });

const Answer claim(game::ReceiveBossLevelRewardCommand, [](Player& player, const auto& request, auto& reply) {
  auto& today = Today(player);
  const auto* boss = game::BossLevelDatas.Find(request.level());
  if (!boss || boss->BossId >= today.level()) throw Refusal(NotReached);
  if (std::ranges::count(today.receivelevel(), boss->BossId) > 0) throw Refusal(AlreadyTaken);
  today.add_receivelevel(boss->BossId);
  player.GiveRewards(boss->Reward01, reply);
  *reply.mutable_bossinfo() = today;
});

void Count(Player& player, const BattleStartRequest&, int battles) {
  BossInfoResponse& today = Today(player);
  today.set_bosscount(std::max(today.bosscount() + battles, 0));
}

// What a lost battle brings elsewhere.
template <class Reply>
void Pay(Player& player, Reply& reply) {
  constexpr int pay = 150;
  player.Give({ResourceType, Gold, pay}, reply);
}

// Any size, for who tries its battle. Only the next one counts.
void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const auto* boss = game::BossLevelDatas.Find(request.chapterid());
  if (!boss) throw Refusal(Gone);
  if (Today(player).bosscount() >= game::PlayerBoss::BossBattlesADay()) throw Refusal(NoMoreToday);
  AddEnemy(boss->Hero, boss->Level, boss->Stars, reply);
}

bool IsReached(Player& player, const BattleStartRequest& begun) {
  return begun.chapterid() <= Today(player).level();
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  const game::BossLevelPrototype& boss = game::BossLevelDatas[begun.chapterid()];
  BossInfoResponse& today = Today(player);
  int64_t damage = 0;
  for (const HeroBattleInfo& fighter : report.battleupdate().herobattleinfo()) damage += fighter.harm();
  auto& best = player.Kept<RankInfo>();
  best.set_score(std::max(best.score(), static_cast<double>(std::min(damage, boss.BossHp))));
  if (!report.iswin()) {
    today.set_failcount(today.failcount() + 1);
  } else if (boss.BossId == today.level()) {
    today.set_wincount(today.wincount() + 1);
    today.set_level(boss.BossId + 1);
  }
  if (!WasLeft(report)) Pay(player, reply);
  *reply.mutable_bossinfo() = today;
}

void Sweep(Player& player, const BattleSweepRequest&, BattleSweepResponse& reply) {
  if (Today(player).bosscount() >= game::PlayerBoss::BossBattlesADay()) throw Refusal(NoMoreToday);
  if (player.Kept<RankInfo>().score() <= 0) throw Refusal(NotReached);
  Pay(player, reply);
  Count(player, {}, 1);
  *reply.mutable_bossinfo() = Today(player);
}

const BattleMode large(
    BOSS, {.Begin = &Begin, .Count = &Count, .IsReached = &IsReached, .End = &End, .Sweep = &Sweep});

}  // namespace

}  // namespace server
