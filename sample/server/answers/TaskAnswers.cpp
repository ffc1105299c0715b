#include "bounty.pb.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskPrototype.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Gift.h"
#include "server/Tasks.h"
#include "task.pb.h"

namespace server {

void CountForTasks(Player& player, game::ETaskType type) {
  for (TaskInfo& task : *player.Kept<GetTaskInfoResponse>().mutable_taskinfo())
    if (task.type() == MAIN &&
        game::TaskDatas[game::MainTaskDatas[task.taskid()].TaskId].Type == static_cast<int>(type))
      task.set_taskvalue(task.taskvalue() + 1);
}

const Answer tasks(game::GetTaskInfoCommand, &TellKept);
const Answer promoteTasks(game::GetPromoteTaskInfoCommand, &TellKept);
const Answer bounty(game::GetBountyInfoCommand, &TellKept);

// A second one of its kind changes nothing.
const Gift gear(Equip, [](Player& player, Reward& reward) {
  auto& all = *player.Kept<Init>().mutable_equip();
  auto known = std::ranges::find(all, reward.id(), &EquipInfo::configid);
  EquipInfo& equip = known == all.end() ? *all.Add() : *known;
  equip.set_configid(reward.id());
  equip.set_level(std::max(equip.level(), 1));
  *reward.mutable_equip() = equip;
});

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
