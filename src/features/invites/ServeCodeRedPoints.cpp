/*
 * Lights the red points of the invite feature whenever a task's reward is waiting to be claimed.
 * There is one for each side and one for both together, all worked out from the task states in
 * PlayerServeCode.
 */
#include "features/invites/PlayerServeCode.h"
#include "features/tasks/TaskData.h"
#include "model/PlayerData.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

bool HasReward(const std::vector<std::shared_ptr<ServeCodeTaskData>>& tasks) {
  // Only OnReceive counts: a task still open or already paid leaves the mark dark, and so does an
  // empty list.
  return std::ranges::any_of(tasks, [](const auto& task) { return task->State == TaskState::OnReceive; });
}
bool HasNewTaskReward() {
  return HasReward(PlayerData::Get().Record<PlayerServeCode>().NewTasks);
}
bool HasOldTaskReward() {
  return HasReward(PlayerData::Get().Record<PlayerServeCode>().OldTasks);
}
const RedPointCondition newTasks(Branch::IsHasReceiveServeCodeNewTask, HasNewTaskReward);
const RedPointCondition oldTasks(Branch::IsHasReceiveServeCodeOldTask, HasOldTaskReward);
const RedPointCondition anyTasks(Branch::IsHasReceiveSeverCodeTask,
                                 [] { return HasNewTaskReward() || HasOldTaskReward(); });

}  // namespace

}  // namespace game
