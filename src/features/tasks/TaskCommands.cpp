/*
 * Holds the task commands and writes their replies into PlayerTasks. Handlers store the new state
 * first and tell the listeners afterwards, so no screen redraws from old lists; rewards are handed
 * out last. Claims for main and daily tasks also pass through FinishTask, which moves the chain
 * on.
 */
#include "features/tasks/TaskCommands.h"

#include "engine/audio/PlaySound.h"
#include "features/tasks/PlayerTasks.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "task.pb.h"

namespace game {

// The next task of its chain takes its place. The last one stays.
template <class Reply>
static void FinishTask(int taskId, const Reply& reply) {
  TaskList& tasks = PlayerData::Get().Record<PlayerTasks>().Tasks;
  if (reply.has_nexttask()) {
    // Removing first makes Update build a new TaskData even if the next task has the same id. The
    // other way round, this would delete the task just added.
    tasks.Remove(taskId);
    tasks.Update(reply.nexttask());
  } else if (auto task = tasks.Find(taskId)) {
    // Changes the shared object, so whoever holds the task sees it complete. If the list no longer
    // has it, nothing happens.
    task->State = TaskState::Complete;
  }
}

static void TakeReward(const RewardList& reward, RewardDisplay display = {}) {
  PlayerData::Get().InvokeOnPlayerDataChanged(PlayerDataKey::Task);
  RewardManager::HandleRewardList(reward, std::move(display));
}

const Command<Nothing, GetTaskInfoResponse> GetTaskInfoCommand("task.info", [](const auto& reply) {
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerTasks>().Load(reply);
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
});
const Command<Nothing, HeroPromoteTaskResponse> GetPromoteTaskInfoCommand(
    "task.heroPromoteTask", [](const auto& reply) {
      PlayerData& player = PlayerData::Get();
      // Fills only the list of promote tasks, but listeners get the same key as for the others.
      player.Record<PlayerTasks>().PromoteTasks.Load(reply.taskinfo());
      player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
    });
const Command<ReceiveMainTaskRewardRequest, ReceiveMainTaskRewardResponse> ReceiveMainTaskRewardCommand(
    "task.receiveMainTaskReward", [](const auto& request, const auto& reply) {
      // The server's count is taken over and not raised here, so it can't drift from the server's.
      PlayerData::Get().Record<PlayerTasks>().MainTaskFinishedCount = reply.taskcount();
      FinishTask(request.taskid(), reply);
      TakeReward(reply.reward());
    });
const Command<ReceiveDailyTaskRewardRequest, ReceiveDailyTaskRewardResponse> ReceiveDailyTaskRewardCommand(
    "task.receiveDailyTaskReward", [](const auto& request, const auto& reply) {
      PlayerData::Get().Record<PlayerTasks>().DailyTaskFinishedCount = reply.taskcount();
      FinishTask(request.taskid(), reply);
      // Without a window: the note of the task has shown the reward, and there are many each day.
      TakeReward(reply.reward(), {.OpenWnd = false});
      engine::PlaySound("reward.lands");
    });
const Command<GetDailyTotalRewardRequest, GetDailyTotalRewardResponse> GetDailyTotalRewardCommand(
    "task.receiveDailyTaskTotalReward", [](const auto& reply) {
      // The reply brings the whole list of rewards taken, so it replaces the old one; adding to it
      // would give duplicates.
      PlayerData::Get().Record<PlayerTasks>().DailyTaskReceiveId.assign(reply.rewardid().begin(),
                                                                        reply.rewardid().end());
      TakeReward(reply.reward());
    });
const Command<ReceiveTriggerTaskRewardRequest, ReceiveTriggerTaskRewardResponse>
    ReceiveTriggerTaskRewardCommand("task.receiveTriggerTaskReward",
                                    [](const auto& request, const auto& reply) {
                                      // No next task is looked for here: a trigger task leaves the
                                      // list as soon as its reward is taken.
                                      PlayerData::Get().Record<PlayerTasks>().Tasks.Remove(request.taskid());
                                      TakeReward(reply.reward());
                                    });
const Command<Nothing, ToNextChapterMainTaskResponse> ToNextChapterMainTaskCommand(
    "task.toNextChapter", [](const auto& reply) {
      // Has to run before TakeReward, whose notice makes listeners read the new chapter. After the
      // last chapter it only sets IsChapterReward, and the reward is still handed out.
      PlayerData::Get().Record<PlayerTasks>().BeginChapter(reply);
      TakeReward(reply.reward());
    });

}  // namespace game
