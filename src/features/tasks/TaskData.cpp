/*
 * Turns a task as the server sends it into the player's copy: the row it counts against, its count
 * and its state. The constructor finds the row, then lets UpdateTask take over state and count, as
 * later messages do too. In between, OnUpdateParam moves the count by what the player did, with
 * ValueAfter working out the new one. Both ways end in SetValue, which derives the state from the
 * count.
 */
#include "features/tasks/TaskData.h"

#include "features/campaign/MainStageManager.h"
#include "features/tasks/DailyTaskPrototype.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "model/BaseData.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "task.pb.h"

namespace game {

TaskData::TaskData(const ::TaskInfo& task)
    : TaskGroupId(task.taskid()),
      TaskType(static_cast<game::TaskType>(task.type())),
      EndTimer(task.endtime()) {
  // For main and daily tasks the server's id names a row of their own table, which leads on to the
  // one in TaskDatas. For the others it is the id in TaskDatas itself.
  int taskId = TaskGroupId;
  if (TaskType == game::TaskType::Main) {
    const MainTaskPrototype* row = &MainTaskDatas[TaskGroupId];
    taskId = row->TaskId;
    ChapterNameKey = row->ChapterNameKey;
    Chapter = row->Chapter;
    ShowWidght = row->ShowWidght;
  } else if (TaskType == game::TaskType::Daily) {
    taskId = DailyTaskDatas[TaskGroupId].TaskId;
  }
  // Must be set before UpdateTask, as SetValue reads Proto->Progress.
  Proto = &TaskDatas[taskId];
  UpdateTask(task);
}

void TaskData::UpdateTask(const ::TaskInfo& task) {
  // Comes before SetValue, which leaves Complete alone. A message without the reward flag thus
  // opens a completed task again, as on a new day.
  State = task.isreward() ? TaskState::Complete : TaskState::NotComplete;
  SetValue(task.taskvalue());
}

void TaskData::SetValue(int value) {
  TaskValue = value;
  // With a Progress of 5, a count of 4 is NotComplete and 5 is OnReceive. A count that falls takes
  // OnReceive back.
  if (State != TaskState::Complete)
    State = TaskValue >= Proto->Progress ? TaskState::OnReceive : TaskState::NotComplete;
}

void TaskData::OnUpdateParam(const TaskProgress& progress) {
  SetValue(ValueAfter(progress));
}

int TaskData::ValueAfter(const TaskProgress& progress) const {
  // A task that lacks a parameter gets nowhere.
  auto wanted = [&](size_t place) {
    return place < Proto->TaskParam.size() ? Proto->TaskParam[place] : std::numeric_limits<int>::max();
  };
  const bool isForAll = wanted(0) == 0, isMeant = progress.Param1 == wanted(0);
  const int added = TaskValue + progress.Count;

  switch (progress.Type) {
    case ETaskType::BattleStorySuccess: {
      const BattleId won{BattleType::Story, progress.Param1, progress.Param2, progress.Param3};
      // A win beyond the wanted first parameter fills the task at once, and one before it changes
      // nothing. At the wanted one the larger number stays, so an earlier stage won again can't
      // lower the count.
      if (progress.Param1 > wanted(0)) return Proto->Progress;
      return isMeant ? std::max(TaskValue, MainStageManager::StageNumber(won)) : TaskValue;
    }
    case ETaskType::UpgradeLevelToLevel: {
      // Count is the number of levels gained. A rise by 3 to 31 began at 28 and crosses 30, so it
      // counts one; a rise by 2 to 32 began at 30 and doesn't.
      int before = progress.Param2 - progress.Count;
      bool isCrossed = before < wanted(1) && wanted(1) <= progress.Param2;
      return isMeant && isCrossed ? TaskValue + 1 : TaskValue;
    }
    case ETaskType::UpgradeStarToStar:
      return (isForAll || isMeant) && progress.Param2 == wanted(1) ? added : TaskValue;
    case ETaskType::RelicStar:
      return isMeant && progress.Param2 == wanted(1) ? added : TaskValue;
    case ETaskType::ActivateGroupRelics:
      // Count is the new total here, so it replaces the old value instead of adding to it.
      return isMeant ? progress.Count : TaskValue;
    case ETaskType::GetHero:
    case ETaskType::ActivateSingerRelics:
      return isForAll || isMeant ? progress.Count : TaskValue;
    case ETaskType::BattleCampSuccess:
      if (isForAll) return std::max(TaskValue, progress.Count);
      return isMeant ? progress.Count : TaskValue;
    case ETaskType::BattleTowerSuccess:
      return progress.Count - 1;  // the floor that was reached is not won yet
    case ETaskType::Login:
    case ETaskType::RechargeWeek:
    case ETaskType::RechargeWarToken:
      return 1;
    case ETaskType::UnitKillCount:
    case ETaskType::UnitBattleCount:
    case ETaskType::UnitMvpCount:
    case ETaskType::UnitPveWinCount:
    case ETaskType::UnitStarTowerWinCount:
    case ETaskType::RelicRaceTotalStar:
    case ETaskType::RelicRaceTotalLevel:
    case ETaskType::KillUnitCount:
      return isMeant ? added : TaskValue;
    case ETaskType::Activity_CollectUnits:
      return isForAll || isMeant ? added : TaskValue;
    default:
      return added;
  }
}

void TaskData::GoToTask() const {
  TaskPlace::Of(static_cast<ETaskType>(Proto->Type)).Enter();
}

bool TaskData::IsOver() const {
  return TaskType == game::TaskType::Trigger && !TimeUtils::IsAhead(EndTimer);
}

bool TaskData::IsDailyUnLock() const {
  // The type is checked first, since TaskGroupId is a key of the daily table for daily tasks
  // alone.
  if (TaskType != game::TaskType::Daily) return true;
  return UnLockManager::IsStageUnlock(DailyTaskDatas[TaskGroupId].UnLocakStage);
}

}  // namespace game
