#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/MonsterCards.h"
#include "features/stairs/PlayerTower.h"
#include "features/stairs/TowerChallengeBattlePrototype.h"
#include "features/stairs/TowerChallengeRewardPrototype.h"
#include "foundation/TimeUtils.h"
#include "server/Answer.h"
#include "server/BattleMode.h"
#include "server/Mail.h"
#include "server/Visit.h"
#include "tower.pb.h"

namespace server {

namespace {

TowerInfoResponse& Stairs(Player& player) {
  auto& stairs = player.Kept<TowerInfoResponse>();
  if (stairs.level() == 0) {
    stairs.set_level(1);
    stairs.set_starttime(game::TimeUtils::GetTimeMS());
  }
  return stairs;
}

const Answer stairs(game::TowerInfoCommand,
                    [](Player& player, const auto&, auto& reply) { reply = Stairs(player); });

bool IsOver(const game::TowerChallengeRewardPrototype& goal, const TowerInfoResponse& stairs) {
  return game::TimeUtils::GetTimeMS() >= stairs.starttime() + int64_t{goal.LimitTime} * 1000;
}

bool IsSettled(const game::TowerChallengeRewardPrototype& goal, const TowerInfoResponse& stairs) {
  return std::ranges::count(stairs.receiveid(), goal.Id) > 0;
}

// What was reached in time, and nobody has taken, comes by mail.
const Visit endGoals([](Player& player, int64_t) {
  constexpr int leftOnTheStairs = 22;
  auto& stairs = player.Kept<TowerInfoResponse>();
  for (const game::TowerChallengeRewardPrototype& goal : game::TowerChallengeRewardDatas) {
    if (stairs.level() <= goal.RequiredFloor || !IsOver(goal, stairs) || IsSettled(goal, stairs)) continue;
    stairs.add_receiveid(goal.Id);
    SendMail(player, leftOnTheStairs, goal.Rewards);
  }
});

const Answer claim(game::ReceiveTowerLevelRewardCommand,
                   [](Player& player, const auto& request, auto& reply) {
                     auto& stairs = Stairs(player);
                     const auto* goal = game::TowerChallengeRewardDatas.Find(request.index());
                     if (!goal || stairs.level() <= goal->RequiredFloor) throw Refusal(NotReached);
                     if (IsSettled(*goal, stairs)) throw Refusal(AlreadyTaken);
                     stairs.add_receiveid(goal->Id);
                     player.GiveRewards(goal->Rewards, reply);
                   });

// Any floor, for who tries its battle. Only the next one counts.
void Begin(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) {
  const auto* floor = game::TowerChallengeBattleDatas.Find(request.chapterid());
  if (!floor) throw Refusal(Gone);
  player.Pay({ResourceType, Stamina, floor->StaminaCost}, reply);
  const int help = game::ChallengeHelpAfter(Stairs(player).failcount());
  AddMonsters(game::Weakened(game::TowerEnemies(*floor), help), reply);
}

bool IsNext(Player& player, const BattleStartRequest& begun) {
  return begun.chapterid() == Stairs(player).level();
}

void End(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
         BattleEndResponse& reply) {
  auto& stairs = Stairs(player);
  const game::TowerChallengeBattlePrototype& floor = game::TowerChallengeBattleDatas[begun.chapterid()];
  if (!report.iswin()) {
    stairs.set_failcount(stairs.failcount() + 1);
    if (!WasLeft(report)) player.Give({ResourceType, Gold, game::PvEBattles[floor.Battle].LossGold}, reply);
  } else {
    stairs.set_level(floor.Id + 1);
    stairs.set_failcount(0);
    for (const game::TowerChallengeRewardPrototype& goal : game::TowerChallengeRewardDatas)
      if (goal.RequiredFloor == floor.Id && IsOver(goal, stairs)) stairs.add_receiveid(goal.Id);  // too late
    player.GiveRewards(floor.Rewards, reply);
  }
  *reply.mutable_towerinfo() = stairs;
}

const BattleMode tower(TOWER, {.Begin = &Begin, .IsReached = &IsNext, .End = &End});

}  // namespace

}  // namespace server
