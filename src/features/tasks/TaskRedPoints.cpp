/*
 * Sets up the conditions behind the red points for tasks. They keep nothing themselves but ask
 * PlayerTasks, the settings and the unlocked functions whenever they are checked. HasReward
 * answers for one type of task, and anyTask joins the answers for three of them.
 */
#include "features/tasks/PlayerTasks.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

std::vector<std::shared_ptr<TaskData>> TasksOf(TaskType type) {
  return PlayerData::Get().Record<PlayerTasks>().Tasks.OfType(type);
}

bool HasReward(TaskType type) {
  return std::ranges::any_of(TasksOf(type),
                             [](const auto& task) { return task->State == TaskState::OnReceive; });
}

const RedPointCondition mainTasks(Branch::IsHasMainTaskReceive, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::TASK) && HasReward(TaskType::Main);
});
const RedPointCondition dailyTasks(Branch::IsHasDailyTaskReceive, [] { return HasReward(TaskType::Daily); });
const RedPointCondition triggerTasks(Branch::IsHasTriggerTaskReceive,
                                     [] { return HasReward(TaskType::Trigger); });
const RedPointCondition newTriggerTask(Branch::IsHasNewTriggerTask,
                                       [] { return SettingUtil::GetTriggerTask(); });

// A new trigger task is enough here, even when no reward waits. While TASK is locked this is
// false, whatever the rest would say.
const RedPointCondition anyTask(Branch::IsHasTaskReceive, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::TASK) &&
         (HasReward(TaskType::Main) || HasReward(TaskType::Daily) || HasReward(TaskType::Trigger) ||
          SettingUtil::GetTriggerTask());
});

// The rewards of the chapter's main tasks are taken, so the next chapter can begin.
const RedPointCondition nextChapter(Branch::IsHasNextChapterTask, [] {
  // Of an empty list all_of is true, so a player without main tasks gets this point too, until
  // IsChapterReward is set.
  return !PlayerData::Get().Record<PlayerTasks>().IsChapterReward &&
         std::ranges::all_of(TasksOf(TaskType::Main),
                             [](const auto& task) { return task->State == TaskState::Complete; });
});

}  // namespace

}  // namespace game
