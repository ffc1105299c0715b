/*
 * Picks the one main task that the main screen shows. Refresh keeps its choice in m_TaskData and
 * the tap acts on that same task, so the player is led to what he sees. While tasks are still
 * locked the list stays empty and the tag is hidden.
 */
#include "features/tasks/MainTaskTip.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskDialog.h"
#include "features/tasks/TaskPrototype.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/DialogManager.h"

namespace game {

void MainTaskTip::Refresh() {
  std::vector<std::shared_ptr<TaskData>> tasks;
  if (UnLockManager::IsFunctionOpen(FunctionType::TASK))
    tasks = PlayerData::Get().Record<PlayerTasks>().Tasks.OfType(TaskType::Main);
  std::erase_if(tasks, [](const auto& task) { return task->State == TaskState::Complete; });
  // A reward that waits comes first, then what weighs more.
  std::ranges::stable_sort(tasks, std::greater(), [](const auto& task) {
    // Pairs compare the waiting reward first, then the weight: (true, 1) comes before (false, 9),
    // and that before (false, 5). Equal ones keep the order of the list.
    return std::pair(task->State == TaskState::OnReceive, task->ShowWidght);
  });
  m_TaskData = tasks.empty() ? nullptr : tasks.front();
  Tag->SetActive(m_TaskData != nullptr);
  if (!m_TaskData) return;
  const bool isDone = m_TaskData->State == TaskState::OnReceive;
  TaskName->SetTerm(m_TaskData->Proto->TaskDesc);
  Glow->SetActive(isDone);
  Progress->SetTerm(isDone ? "Tasks/Done" : "");
  if (!isDone)
    Progress->Get<engine::ui::Label>()->SetText(
        engine::Format("{0:n0} / {1:n0}", m_TaskData->TaskValue, m_TaskData->Proto->Progress));
}

void MainTaskTip::OnTaskTipsObjClick() {
  if (!m_TaskData) return;
  // The task is shared with the player's list, so its state is the one at the tap, even if it
  // changed after the last Refresh.
  if (m_TaskData->State == TaskState::OnReceive)
    DialogManager::PopDialog<TaskDialog>()->SetData(TaskType::Main);
  else
    m_TaskData->GoToTask();
}

REGISTER(MainTaskTip)

}  // namespace game
