/*
 * Keeps the player's tasks in step with the server and with what he does. Login steps subscribe to
 * his progress and fetch both lists, and a new day fetches the first one again. Replies and pushes
 * end in TaskList::Update, which keeps a TaskData object as long as it hasn't run out, so others
 * who hold it see the change. Load, Update and BeginChapter tell no listeners; their callers do
 * that once the data is complete.
 */
#include "features/tasks/PlayerTasks.h"

#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/LoggerHelper.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "net/Push.h"
#include "settings/SettingUtil.h"
#include "task.pb.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const LoginStep progress(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  // Handlers add up, so subscribing twice would pass each progress to the tasks twice.
  player.OnUpdateTaskCount += {engine::Nobody, [](const TaskProgress& progress) {
                                 const auto& tasks = PlayerData::Get().Record<PlayerTasks>();
                                 TaskList::OnUpdateTaskCount(progress, {&tasks.Tasks, &tasks.PromoteTasks});
                               }};
});

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) {
  GetTaskInfoCommand.Fetch();
  GetPromoteTaskInfoCommand.Fetch();
});

const DailyReset newDay([] { GetTaskInfoCommand.Fetch(); });

// Marks the tasks that the player hasn't seen. Their ends tell them apart, as the same task may come again
// later.
void MarkNewTriggerTasks(const Messages<::TaskInfo>& tasks) {
  constexpr auto key = EPlayerSettingKey::HasTriggerTask;
  for (const ::TaskInfo& task : tasks) {
    // Seen means that the same end is stored under the task's id. Task 7 with end 1000 is marked
    // once; if it returns with end 2000 it is marked again.
    if (task.type() != ::TRIGGER || SettingUtil::GetPlayerLong(key, task.taskid()) == task.endtime())
      continue;
    // The end goes before the id here. Both are numbers, so the compiler won't notice if they are
    // swapped.
    SettingUtil::SetPlayerLong(key, task.endtime(), task.taskid());
    SettingUtil::SetTriggerTask(true);
  }
}

const Push<::TriggerTaskPush> triggered("push.triggerTaskPush", [](const ::TriggerTaskPush& push) {
  PlayerData& player = PlayerData::Get();
  for (const ::TaskInfo& task : push.task()) player.Record<PlayerTasks>().Tasks.Update(task);
  MarkNewTriggerTasks(push.task());
  // Listeners are told only after the tasks and the mark for new ones are in place, so they find
  // both.
  player.InvokeOnPlayerDataChanged(PlayerDataKey::Task);
  TipDialog::Show("UI/Task/TriggerTips");
});

}  // namespace

// --- A list ---

void TaskList::Load(const Messages<::TaskInfo>& tasks) {
  // The old map is set aside, and what the reply names is taken over from it before Update decides
  // whether to change or replace it. The rest goes with the old map.
  auto earlier = std::exchange(m_Tasks, {});
  for (const ::TaskInfo& task : tasks) {
    if (auto known = earlier.ValueOr(task.taskid(), nullptr)) m_Tasks.Set(task.taskid(), known);
    Update(task);
  }
}

void TaskList::Update(const ::TaskInfo& task) {
  // One that has run out may come again, with another end.
  if (auto known = Find(task.taskid()); known && !known->IsOver()) return known->UpdateTask(task);
  auto added = std::make_shared<TaskData>(task);
  // A task without a row is logged and left out, so the list holds only tasks that have one.
  if (added->Proto->Id == 0)
    return LoggerHelper::Error("there is no row for task " + std::to_string(task.taskid()));
  m_Tasks.Set(added->TaskGroupId, added);
}

void TaskList::OnUpdateTaskCount(const TaskProgress& progress, std::initializer_list<const TaskList*> lists) {
  bool isHeard = false;
  for (const TaskList* list : lists) {
    for (const auto& [id, task] : list->m_Tasks) {
      if (task->Proto->Type != static_cast<int>(progress.Type)) continue;
      task->OnUpdateParam(progress);
      isHeard = true;
    }
  }
  // One call for all lists, however many tasks have counted, and none if no task has this type.
  if (isHeard) PlayerData::Get().InvokeOnPlayerDataChanged(PlayerDataKey::Task);
}

void TaskList::Remove(TaskType type) {
  // Goes through a snapshot, as the map itself changes within the loop.
  for (const auto& [id, task] : m_Tasks.Snapshot())
    if (task->TaskType == type) m_Tasks.Remove(id);
}

std::vector<std::shared_ptr<TaskData>> TaskList::OfType(TaskType type) const {
  std::vector<std::shared_ptr<TaskData>> tasks = All();
  // Completed tasks stay in the result; MainTaskTip, for one, drops them itself.
  std::erase_if(tasks, [&](const auto& task) {
    return task->TaskType != type || task->IsOver() || !task->IsDailyUnLock();
  });
  return tasks;
}

// --- The player's lists ---

void PlayerTasks::Load(const ::GetTaskInfoResponse& tasks) {
  Tasks.Load(tasks.taskinfo());
  MainTaskFinishedCount = tasks.maintaskcount();
  DailyTaskFinishedCount = tasks.dailytaskcount();
  DailyTaskReceiveId.assign(tasks.rewardid().begin(), tasks.rewardid().end());
  IsChapterReward = tasks.ischapterreward();
  MarkNewTriggerTasks(tasks.taskinfo());
}

void PlayerTasks::BeginChapter(const ::ToNextChapterMainTaskResponse& chapter) {
  // An empty list means that no chapter follows. The old main tasks and their count then stay as
  // they are.
  if (chapter.taskinfo().empty()) {
    IsChapterReward = true;
    return;
  }
  MainTaskFinishedCount = chapter.taskcount();
  // Must come before the new ones are added, as it removes by type and would take them along.
  Tasks.Remove(TaskType::Main);
  for (const ::TaskInfo& task : chapter.taskinfo()) Tasks.Update(task);
}

int PlayerTasks::CurMainTaskChapter() const {
  int chapter = 0;
  for (const auto& task : Tasks.All())
    if (task->TaskType == TaskType::Main) chapter = task->Chapter;
  return chapter;
}

}  // namespace game
