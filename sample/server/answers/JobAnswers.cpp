#include "bounty.pb.h"
#include "engine/core/Random.h"
#include "features/jobs/BountyCommands.h"
#include "features/jobs/BountyLevelPrototype.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "features/jobs/JobCrew.h"
#include "features/jobs/PlayerBounty.h"
#include "foundation/TimeUtils.h"
#include "model/HeroData.h"
#include "model/Price.h"
#include "model/TaskProgress.h"
#include "server/Answer.h"
#include "server/NewDay.h"
#include "server/Tasks.h"

namespace server {

namespace {

constexpr int WrongCrew = 86, NothingToExchange = 94;
constexpr int PRICE_OF_NEW_JOBS = 30;

using Jobs = google::protobuf::RepeatedPtrField<BountyTaskInfo>;

template <class Condition>
void Remove(Jobs& jobs, Condition isMeant) {
  jobs.erase(std::remove_if(jobs.begin(), jobs.end(), isMeant), jobs.end());
}

bool IsOffered(const BountyTaskInfo& job) {
  return job.heroid().empty();
}

// Any job of those grades that doesn't hang there already.
const game::BountyTaskPrototype* DrawJob(const Jobs& jobs, const std::vector<int>& grades) {
  int weights = 0;
  const game::BountyTaskPrototype* drawn = nullptr;
  for (const game::BountyTaskPrototype& row : game::BountyTaskDatas) {
    if (std::ranges::count(grades, row.Star) == 0) continue;
    if (std::ranges::count(jobs, row.Id, &BountyTaskInfo::taskid) > 0) continue;
    weights += row.Weight;
    if (engine::Random::Shared().Next(weights) < row.Weight) drawn = &row;
  }
  return drawn;
}

// So many new ones in the place of those that nobody has gone on.
void Renew(Jobs& jobs, int count, const std::vector<int>& grades) {
  // Those of midnight may have come within the same millisecond.
  int64_t first = game::TimeUtils::GetTimeMS();
  for (const BountyTaskInfo& earlier : jobs) first = std::max(first, earlier.uuid() + 1);
  for (int i = 0; i < count; ++i)
    if (const game::BountyTaskPrototype* row = DrawJob(jobs, grades)) {
      BountyTaskInfo& job = *jobs.Add();
      job.set_uuid(first + i);
      job.set_taskid(row->Id);
    }
  Remove(jobs, [first](const BountyTaskInfo& job) { return IsOffered(job) && job.uuid() < first; });
}

// New jobs come at midnight. The very first ones are short.
BountyInfoResponse& Board(Player& player) {
  auto& board = player.Kept<BountyInfoResponse>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < board.nextresettime()) return board;
  const bool isFirst = board.info().level() == 0;
  if (isFirst) board.mutable_info()->set_level(1);
  const game::BountyLevelPrototype& level = game::BountyLevelDatas[board.info().level()];
  Renew(*board.mutable_task(), level.MaxLimit, isFirst ? std::vector{1} : level.RandomStars);
  board.set_nextresettime((now / Day + 1) * Day);
  return board;
}

BountyTaskInfo& FindJob(Player& player, int64_t uuid) {
  for (BountyTaskInfo& job : *Board(player).mutable_task())
    if (job.uuid() == uuid) return job;
  throw Refusal(Gone);
}

const Answer board(game::GetBountyInfoCommand,
                   [](Player& player, const auto&, auto& reply) { reply = Board(player); });

const Answer send(game::AcceptBountyTaskCommand, [](Player& player, const auto& request, auto& reply) {
  BountyTaskInfo& job = FindJob(player, request.uuid());
  const game::BountyTaskPrototype& row = game::BountyTaskDatas[job.taskid()];
  game::JobCrew::Cards crew;
  for (int64_t uuid : std::set(request.heroid().begin(), request.heroid().end())) {
    for (const BountyTaskInfo& other : Board(player).task())
      if (std::ranges::count(other.heroid(), uuid) > 0) throw Refusal(WrongCrew);
    crew.push_back(std::make_shared<game::HeroData>(player.FindHero(uuid)));
  }
  if (!IsOffered(job) || crew.empty() || std::ssize(crew) > row.UnitNum ||
      game::JobCrew::FindMissing(crew, row))
    throw Refusal(WrongCrew);
  constexpr int64_t second = 1000;
  *job.mutable_heroid() = request.heroid();
  job.set_starttime(game::TimeUtils::GetTimeMS());
  job.set_endtime(job.starttime() + row.CostTime * second);
  *reply.mutable_info() = job;
});

const Answer hurry(game::BountyTaskSpeedUpCommand, [](Player& player, const auto& request, auto& reply) {
  BountyTaskInfo& job = FindJob(player, request.uuid());
  const game::BountyData known(job);
  if (known.State() != game::BountyState::Underway) throw Refusal(NotDone);
  player.Pay(known.SpeedUpPrice(), reply);
  job.set_endtime(game::TimeUtils::GetTimeMS());
  *reply.mutable_task() = job;
});

// Jobs of one grade bring the board to its next level.
void CountForLevel(const game::BountyTaskPrototype& done, BountyInfo& board) {
  const std::vector<int>& wanted = game::BountyLevelDatas[board.level()].LevelUpRequire;
  if (done.Star != wanted.at(0) || !game::BountyLevelDatas.Contains(board.level() + 1)) return;
  board.set_exp(board.exp() + 1);
  if (board.exp() < wanted.at(1)) return;
  board.set_level(board.level() + 1);
  board.set_exp(0);
}

const Answer takeReward(game::ReceiveBountyRewardCommand,
                        [](Player& player, const auto& request, auto& reply) {
                          const game::BountyData known(FindJob(player, request.uuid()));
                          if (known.State() != game::BountyState::Back) throw Refusal(NotDone);
                          player.GiveRewards(known.Proto->Rewards, reply);
                          BountyInfoResponse& board = Board(player);
                          CountForLevel(*known.Proto, *board.mutable_info());
                          *reply.mutable_bountyinfo() = board.info();
                          Remove(*board.mutable_task(), [&request](const BountyTaskInfo& each) {
                            return each.uuid() == request.uuid();
                          });
                          CountForTasks(player, {game::ETaskType::FinishedBountyTask});
                        });

const Answer exchange(game::RefreshBountyTaskCommand, [](Player& player, const auto&, auto& reply) {
  BountyInfoResponse& board = Board(player);
  const auto count = static_cast<int>(std::ranges::count_if(board.task(), &IsOffered));
  if (count == 0) throw Refusal(NothingToExchange);
  player.Pay({ResourceType, Diamonds, PRICE_OF_NEW_JOBS}, reply);
  Renew(*board.mutable_task(), count, game::BountyLevelDatas[board.info().level()].RandomStars);
  *reply.mutable_task() = board.task();
});

}  // namespace

}  // namespace server
