#include "bounty.pb.h"
#include "features/jobs/BountyCommands.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskData.h"
#include "features/tasks/TaskPrototype.h"
#include "features/upgrades/PromotePrototype.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Tasks.h"
#include "task.pb.h"

namespace server {

namespace {

// Those that stand in the table begin when they are first asked for.
HeroPromoteTaskResponse& PromoteTasks(Player& player) {
  auto& kept = player.Kept<HeroPromoteTaskResponse>();
  for (const game::PromotePrototype& row : game::PromoteDatas)
    for (int id : row.TaskList)
      if (std::ranges::count(kept.taskinfo(), id, &TaskInfo::taskid) == 0)
        kept.add_taskinfo()->set_taskid(id);
  return kept;
}

}  // namespace

void CountForTasks(Player& player, const game::TaskProgress& progress) {
  for (auto* tasks :
       {player.Kept<GetTaskInfoResponse>().mutable_taskinfo(), PromoteTasks(player).mutable_taskinfo()})
    for (TaskInfo& task : *tasks) {
      game::TaskData known(task);
      if (known.Proto->Type != static_cast<int>(progress.Type)) continue;
      known.OnUpdateParam(progress);
      task.set_taskvalue(known.TaskValue);
    }
}

const Answer tasks(game::GetTaskInfoCommand, &TellKept);
const Answer promoteTasks(game::GetPromoteTaskInfoCommand,
                          [](Player& player, const auto&, auto& reply) { reply = PromoteTasks(player); });
const Answer bounty(game::GetBountyInfoCommand, &TellKept);

const Answer takeMainReward(game::ReceiveMainTaskRewardCommand, [](Player& player, const auto& request,
                                                                   auto& reply) {
  constexpr int notDone = 9;
  auto& state = player.Kept<GetTaskInfoResponse>();
  auto task = std::ranges::find(*state.mutable_taskinfo(), request.taskid(), &TaskInfo::taskid);
  const game::MainTaskPrototype& row = game::MainTaskDatas[request.taskid()];
  const game::TaskPrototype& work = game::TaskDatas[row.TaskId];
  if (task == state.mutable_taskinfo()->end() || task->isreward() || task->taskvalue() < work.Progress)
    throw Refusal(notDone);
  for (int reward : work.Rewards) player.GiveReward(reward, reply);
  state.set_maintaskcount(state.maintaskcount() + 1);
  reply.set_taskcount(state.maintaskcount());
  task->set_isreward(true);
  const auto* next = game::MainTaskDatas.FindFirst(
      [&](const auto& later) { return later.Series == row.Series && later.Sort == row.Sort + 1; });
  if (!next) return;
  task->set_taskid(next->Id);
  task->set_taskvalue(0);
  task->set_isreward(false);
  *reply.mutable_nexttask() = *task;
});

}  // namespace server
