#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "features/challenges/MonsterCards.h"
#include "features/houserules/FunnyChallengeBattlePrototype.h"
#include "features/houserules/FunnyChallengePrototype.h"
#include "features/houserules/FunnyTaskPrototype.h"
#include "features/houserules/PlayerFunny.h"
#include "funny.pb.h"
#include "model/Price.h"
#include "rank.pb.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Mail.h"
#include "server/NewDay.h"

namespace server {

namespace {

// --- Three odd wishes ---

game::UnitType TypeOf(const HeroBattleInfo& fighter) {
  return game::Units[fighter.heroid()].UnitType;
}

enum { TowerWhole = 1, Within120s, WithoutHero, ThreeSoldiers, SamePot, WinTwice };

// By a battle that was won. Sweeps count for WinTwice: see FulfilWinTwice.
bool HasComeTrue(int wish, const BattleEndRequest& report) {
  constexpr int64_t summoned = 1;  // in place of a card's uuid
  const BattleUpdate& battle = report.battleupdate();
  switch (wish) {
    case TowerWhole:
      return battle.towerhp() >= battle.towertotalhp();
    case Within120s:
      return report.battletime() <= 120'000;
    case WithoutHero:
      return std::ranges::none_of(battle.herobattleinfo(), [](const HeroBattleInfo& fighter) {
        return TypeOf(fighter) == game::UnitType::Hero && fighter.summon() > 0;
      });
    case ThreeSoldiers:
      return std::ranges::count_if(battle.herobattleinfo(), [](const HeroBattleInfo& fighter) {
               return TypeOf(fighter) == game::UnitType::Unit && fighter.herouuid() != summoned;
             }) <= 3;
    case SamePot:
      return battle.upgradeenergy().empty();
    default:
      return false;
  }
}

// It may come when the player has won already.
void FulfilWinTwice(FunnyInfoResponse& today) {
  for (FunnyTaskInfo& wish : *today.mutable_funnytask())
    if (wish.taskid() == WinTwice && today.wincount() >= 2) wish.set_isfinish(true);
}

FunnyTaskInfo& FindWish(FunnyInfoResponse& today, int index) {
  for (FunnyTaskInfo& wish : *today.mutable_funnytask())
    if (wish.taskindex() == index) return wish;
  throw Refusal(NotReached);
}

// The next one of the rule's that isn't among today's.
int AnotherWish(const FunnyInfoResponse& today, int after) {
  const std::vector<int>& pool = game::FunnyChallengeDatas[today.funnyid()].TaskPool;
  const auto place = std::ranges::find(pool, after) - pool.begin();
  for (size_t i = 1; i <= pool.size(); ++i) {
    const int wish = pool[(static_cast<size_t>(place) + i) % pool.size()];
    if (std::ranges::count(today.funnytask(), wish, &FunnyTaskInfo::taskid) == 0) return wish;
  }
  return after;
}

// --- The day ---

// They take turns.
int RuleOfWeek(int64_t week) {
  return game::FunnyChallengeDatas.At(static_cast<int>(week % game::FunnyChallengeDatas.Size())).Id;
}

// How far each rule's first rewards were given. They come once, the rule again and again.
RankInfo& PaidUpTo(Player& player, int rule) {
  auto& rules = *player.Kept<RankInfoResponse>().mutable_rankinfo();
  const auto known = std::ranges::find(rules, rule, &RankInfo::uid);
  if (known != rules.end()) return *known;
  RankInfo& added = *rules.Add();
  added.set_uid(rule);
  return added;
}

// For what came true yesterday, and was not claimed.
void SendThanks(Player& player, const FunnyInfoResponse& yesterday) {
  constexpr int letter = 18;
  for (const FunnyTaskInfo& wish : yesterday.funnytask())
    if (wish.isfinish() && !wish.isreward())
      SendMail(player, letter, game::FunnyTaskBattleDatas[wish.taskid()].Rewards);
}

FunnyInfoResponse& Today(Player& player) {
  auto& today = player.Kept<FunnyInfoResponse>();
  if (!BeginsNewDay(today)) return today;
  SendThanks(player, today);
  const int rule = RuleOfWeek(WeekOf(today.nextresettime() - 1));
  if (rule != today.funnyid()) {
    today.set_funnyid(rule);
    today.set_curlevel(1);
    today.set_rewardlevel(PaidUpTo(player, rule).rank());
  }
  today.set_battlecount(0);
  today.set_wincount(0);
  today.set_isreceiveparticipate(false);
  today.set_isreceivewinreward(false);
  today.clear_funnytask();
  constexpr int wishes = 3;
  const std::vector<int>& pool = game::FunnyChallengeDatas[rule].TaskPool;
  int wish = pool[static_cast<size_t>(today.nextresettime() / Day) % pool.size()];
  for (int index = 1; index <= wishes; ++index) {
    wish = AnotherWish(today, wish);
    FunnyTaskInfo& task = *today.add_funnytask();
    task.set_taskindex(index);
    task.set_taskid(wish);
  }
  return today;
}

const Answer today(game::GetFunnyInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Today(player); });

const Answer swap(game::ReSetFunnyTaskCommand, [](Player& player, const auto& request, auto& reply) {
  auto& today = Today(player);
  FunnyTaskInfo& wish = FindWish(today, request.taskindex());
  if (wish.isfinish()) throw Refusal(AlreadyTaken);
  if (game::PlayerFunny::BattlesLeftOf(today) == 0) throw Refusal(NoMoreToday);
  player.Pay(game::Price::Rising("RefreshFunnyTask", 0), reply);
  wish.set_taskid(AnotherWish(today, wish.taskid()));
  FulfilWinTwice(today);
  *reply.mutable_task() = wish;
});

const Answer thank(game::ReceiveFunnyTaskCommand, [](Player& player, const auto& request, auto& reply) {
  FunnyTaskInfo& wish = FindWish(Today(player), request.taskindex());
  if (!wish.isfinish()) throw Refusal(NotReached);
  if (wish.isreward()) throw Refusal(AlreadyTaken);
  wish.set_isreward(true);
  player.GiveRewards(game::FunnyTaskBattleDatas[wish.taskid()].Rewards, reply);
  *reply.mutable_task() = wish;
});

// --- Battles ---

// Refuses when all of today's battles are over.
const game::FunnyChallengeBattlePrototype& FindLevel(const FunnyInfoResponse& today, int rule, int level) {
  const auto* row = game::FinFunnyChallengeBattlePrototype(rule, level);
  if (!row) throw Refusal(Gone);
  if (game::PlayerFunny::BattlesLeftOf(today) == 0) throw Refusal(NoMoreToday);
  return *row;
}

// Any level of any rule, for who tries its battle. Only the next one of this week's rule counts.
void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const FunnyInfoResponse& today = Today(player);
  const auto& level = FindLevel(today, request.areaindex(), request.chapterid());
  const int help = game::ChallengeHelpAfter(game::PlayerFunny::DefeatsOf(today));
  AddMonsters(game::Weakened(game::FunnyEnemies(level), help), reply);
}

void Count(Player& player, const BattleStartRequest&, int battles) {
  CountToday(Today(player), battles);
}

bool IsReached(Player& player, const BattleStartRequest& begun) {
  return begun.chapterid() <= PaidUpTo(player, begun.areaindex()).rank() + 1;
}

template <class Reply>
void TakePart(Player& player, Reply& reply) {
  FunnyInfoResponse& today = Today(player);
  if (today.isreceiveparticipate()) return;
  today.set_isreceiveparticipate(true);
  player.GiveRewards(game::FunnyChallengeDatas[today.funnyid()].ParticipReward, reply);
}

template <class Reply>
void Win(Player& player, const game::FunnyChallengeBattlePrototype& level, Reply& reply) {
  FunnyInfoResponse& today = Today(player);
  today.set_wincount(today.wincount() + 1);
  FulfilWinTwice(today);
  // Another rule may have begun meanwhile.
  const bool isNext = level.Type == today.funnyid() && level.Floor == today.curlevel();
  const bool isFirst = isNext && level.Floor > today.rewardlevel();
  player.GiveRewards(isFirst ? level.FirstKillReward : level.BattleReward, reply);
  if (isFirst) {
    today.set_rewardlevel(level.Floor);
    PaidUpTo(player, today.funnyid()).set_rank(level.Floor);
  }
  if (isNext) today.set_curlevel(level.Floor + 1);
  if (today.isreceivewinreward()) return;
  today.set_isreceivewinreward(true);
  player.GiveRewards(game::FunnyChallengeDatas[today.funnyid()].WinReward, reply);
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  FunnyInfoResponse& today = Today(player);
  if (WasLeft(report)) {
    // The present for taking part comes with the next one, as long as there is one today.
    if (game::PlayerFunny::BattlesLeftOf(today) == 0) TakePart(player, reply);
    *reply.mutable_funnyinfo() = today;
    return;
  }
  const auto* level = game::FinFunnyChallengeBattlePrototype(begun.areaindex(), begun.chapterid());
  TakePart(player, reply);
  if (report.iswin()) {
    Win(player, *level, reply);
    for (FunnyTaskInfo& wish : *today.mutable_funnytask())
      if (HasComeTrue(wish.taskid(), report)) wish.set_isfinish(true);
  } else {
    player.Give({ResourceType, Gold, game::PvEBattles[level->Battle].LossGold}, reply);
  }
  *reply.mutable_funnyinfo() = today;
}

void Sweep(Player& player, const BattleSweepRequest& request, BattleSweepResponse& reply) {
  FunnyInfoResponse& today = Today(player);
  const auto& level = FindLevel(today, today.funnyid(), request.chapterid());
  if (level.Floor >= today.curlevel()) throw Refusal(NotReached);
  CountToday(today, 1);
  TakePart(player, reply);
  Win(player, level, reply);
  *reply.mutable_funnyinfo() = today;
}

const BattleMode rules(
    FUNNY, {.Begin = &Begin, .Count = &Count, .IsReached = &IsReached, .End = &End, .Sweep = &Sweep});

}  // namespace

}  // namespace server
