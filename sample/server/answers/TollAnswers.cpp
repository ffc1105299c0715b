/*
 * Pays a player for the time that has passed since the toll's start time, and lets him change the
 * crew, the round and the level of the ship. The state is one kept AutoInfo, reached through Toll,
 * which refuses until the unlocking stage is won. What has come depends on the round, the crew and
 * the ship, so PayToll runs before the crew or the round is changed. Paid time is banked as
 * cumulative time, which opens the next round.
 */
#include "auto.pb.h"
#include "data/RewardPrototype.h"
#include "engine/core/Random.h"
#include "features/tasks/TaskData.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/TollYield.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/UnlockPrototype.h"
#include "server/Answer.h"
#include "server/NewDay.h"
#include "task.pb.h"

namespace server {

namespace {

// The state of the toll's ship. The first call begins the first round.
AutoInfo& Toll(Player& player) {
  if (!player.HasWon(game::UnlockDatas["OFFLINE_REWARD"].UnLockStage)) throw Refusal(NotReached);
  auto& toll = player.Kept<AutoInfo>();
  // An id of 0 means that no round was begun yet.
  if (toll.autoid() == 0) {
    toll.set_autoid(1);
    toll.set_battleshiplevel(1);
    toll.set_starttime(game::TimeUtils::GetTimeMS());
  }
  return toll;
}

int SecondsOf(Player& player, const AutoInfo& toll) {
  constexpr int longerToll = 10, hour = 3600;
  const int hours = game::OfflineShipDatas[toll.battleshiplevel()].TimeLimit + player.GuestBonus(longerToll);
  const int64_t seconds = (game::TimeUtils::GetTimeMS() - toll.starttime()) / Second;
  // Time beyond the limit earns nothing, and a start time in the future gives 0. With a TimeLimit
  // of 8 and a bonus of 2 the most is 36000 seconds.
  return static_cast<int>(std::clamp<int64_t>(seconds, 0, hours * hour));
}

game::CrewBonus CrewOf(Player& player, const AutoInfo& toll) {
  game::CrewBonus crew;
  for (const Hero& card : player.Kept<Init>().hero())
    if (std::ranges::count(toll.herouuid(), card.uuid()) > 0) crew.Add(game::HeroData(card));
  return crew;
}

// Draws one of a round's finds. The crew's bonus makes all but the first, which is the plainest, more likely.
int DrawFind(const game::OfflineRewardPrototype& round, const game::CrewBonus& crew) {
  constexpr int whole = 1000;
  int weights = 0, drawn = round.Reward2.at(0);
  for (size_t i = 0; i < std::min(round.Reward2.size(), round.Reward2Probability.size()); ++i) {
    // The bonus is in thousandths: probabilities of 60 and 40 with Finds at 500 both weigh 60000.
    const int weight = round.Reward2Probability[i] * (whole + (i == 0 ? 0 : crew.Finds));
    weights += weight;
    // A find replaces the one drawn before with the chance of its weight in the sum so far, so one
    // pass gives the right odds. In the example above the second find wins with 60000 of 120000.
    if (engine::Random::Shared().Next(weights) < weight) drawn = round.Reward2[i];
  }
  return drawn;
}

void GiveSoMuch(Player& player, const std::vector<int>& reward, int64_t amount,
                google::protobuf::Message& reply) {
  if (amount == 0) return;
  const game::RewardParam& what = game::RewardDatas[reward.at(0)].RewardParams.at(0);
  // The table gives the kind of reward; its own count is ignored in favour of the amount.
  player.Give({what.RewardType, what.RewardId, static_cast<int>(amount)}, reply);
}

// Pays what has come, and begins anew. Answers whether there was anything.
bool PayToll(Player& player, AutoInfo& toll, google::protobuf::Message& reply) {
  const game::OfflineRewardPrototype& round = game::OfflineRewardDatas[toll.autoid()];
  const game::CrewBonus crew = CrewOf(player, toll);
  const int seconds = SecondsOf(player, toll);
  const game::TollYield now(round, seconds, crew, static_cast<int>(toll.cumulativetime() / Second));
  // The start time stays as it is here, so the seconds go on adding up until they are worth
  // something.
  if (now.Gold == 0 && now.Diamonds == 0 && now.Finds == 0) return false;
  GiveSoMuch(player, round.Reward1, now.Gold, reply);
  GiveSoMuch(player, round.Reward3, now.Diamonds, reply);
  std::map<int, int> found;  // how often each
  for (int i = 0; i < now.Finds; ++i) ++found[DrawFind(round, crew)];
  for (auto [reward, times] : found) player.GiveReward(reward, reply, times);
  // The capped seconds are banked, so waiting beyond the limit doesn't bring the next round
  // nearer.
  toll.set_cumulativetime(toll.cumulativetime() + seconds * Second);
  toll.set_starttime(game::TimeUtils::GetTimeMS());
  return true;
}

int ChapterOfTasks(Player& player) {
  int chapter = 0;
  // If there are several main tasks the last one counts, and without one the chapter is 0.
  for (const TaskInfo& task : player.Kept<GetTaskInfoResponse>().taskinfo())
    if (task.type() == MAIN) chapter = game::TaskData(task).Chapter;
  return chapter;
}

const Answer tell(game::GetOfflineInfoCommand,
                  [](Player& player, const auto&, auto& reply) { reply = Toll(player); });

const Answer pay(game::GetOfflineRewardRewardCommand, [](Player& player, const auto&, auto& reply) {
  AutoInfo& toll = Toll(player);
  if (!PayToll(player, toll, reply)) throw Refusal(NotYet);
  *reply.mutable_autoinfo() = toll;
});

const Answer takeAboard(game::BattleshipFormationCommand, [](Player& player, const auto& request,
                                                             auto& reply) {
  AutoInfo& toll = Toll(player);
  const std::set<int64_t> crew(request.herouuid().begin(), request.herouuid().end());
  for (int64_t uuid : crew) player.FindHero(uuid);
  const int benches = game::OfflineShipDatas[toll.battleshiplevel()].HeroNum;
  // The set has dropped repeated cards, so the sizes differ when a card is named twice.
  if (std::ssize(crew) != request.herouuid_size() || request.herouuid_size() > benches)
    throw Refusal(NotEnough);
  PayToll(player, toll, reply);  // what is aboard was collected by the old crew
  *toll.mutable_herouuid() = request.herouuid();
  *reply.mutable_battleshipinfo() = toll;
});

const Answer goOn(game::NextChapterCommand, [](Player& player, const auto&, auto& reply) {
  constexpr int64_t hour = 3600 * Second;
  AutoInfo& toll = Toll(player);
  const game::OfflineRewardPrototype* next = game::OfflineRewardDatas.Find(toll.autoid() + 1);
  // Time not yet paid counts too: 10 hours banked and 2 waiting meet a requirement of 12.
  const int64_t banked = toll.cumulativetime() + SecondsOf(player, toll) * Second;
  if (!next || toll.battleshiplevel() < next->AirShipLevel || banked < next->OfflineTimeRequire * hour ||
      ChapterOfTasks(player) < next->TaskChapterRequire)
    throw Refusal(NotDone);
  // Has to come before the new id is set, or the waiting time would be paid at the next round's
  // rates.
  PayToll(player, toll, reply);
  toll.set_autoid(next->Id);
  toll.set_cumulativetime(0);
  // PayToll leaves the start time alone when there is nothing to pay, so it is set here in any
  // case.
  toll.set_starttime(game::TimeUtils::GetTimeMS());
  *reply.mutable_battleshipinfo() = toll;
});

const Answer rebuild(game::UpgradeShipLevelCommand, [](Player& player, const auto&, auto& reply) {
  AutoInfo& toll = Toll(player);
  const int level = toll.battleshiplevel();
  if (!game::OfflineShipDatas.Contains(level + 1)) throw Refusal(NotDone);
  // The price of going from level 3 to 4 stands in the row of level 3.
  for (const game::OfflineShipUpgradeCostParam& cost : game::OfflineShipDatas[level].UpgradeCost)
    player.Pay({cost.CostType, cost.CostId, cost.CostNum}, reply);
  // The start time isn't touched, so time already waiting is measured by the new level's limit.
  toll.set_battleshiplevel(level + 1);
  *reply.mutable_battleshipinfo() = toll;
});

}  // namespace

}  // namespace server
