#include "features/sevendays/PlayerSevenDayTasks.h"

#include "activity_list.pb.h"
#include "features/sevendays/ActivitySevenDayPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "foundation/TimeUtils.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "task.pb.h"
#include "ui/RedPointSystem.h"
#include "weekly.pb.h"

namespace game {

namespace {

void Fetch() {
  if (UnLockManager::IsFunctionOpen(FunctionType::WeeklyReward)) SevenDayInfoCommand.Fetch();
}

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { Fetch(); });
const DailyReset newDay(&Fetch);

const LoginStep progress(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnUpdateTaskCount +=
      {engine::Nobody, [](const TaskProgress& progress) {
         const auto& tasks = PlayerData::Get().Record<PlayerSevenDayTasks>();
         // A stage opens the week.
         if (tasks.Round == 0 && progress.Type == ETaskType::BattleStorySuccess) Fetch();
         TaskList::OnUpdateTaskCount(progress, {&tasks.SevenDayTasks, &tasks.ActivitySevenDayTasks});
       }};
});

const RedPointCondition reward(RedPointFunctionBranch::HasSevenDayTaskCanGet, [] {
  return PlayerData::Get().Record<PlayerSevenDayTasks>().HasTaskCanGet();
});

// The server names the rows of the week, of which each holds a task.
template <class Row, class Task>
void Load(TaskList& list, const Table<Row>& week, const Messages<Task>& tasks) {
  Messages<::TaskInfo> plainTasks;
  for (const Task& task : tasks) {
    const Row* row = week.Find(task.id());
    if (!row) continue;
    ::TaskInfo& plain = *plainTasks.Add();
    plain.set_taskid(row->TaskID);
    plain.set_taskvalue(task.progress());
    plain.set_isreward(task.isreward());
  }
  list.Load(plainTasks);
}

}  // namespace

void PlayerSevenDayTasks::UpdateData(const ::WeeklyTaskInfo& info) {
  Round = info.round();
  StartTime = info.starttime();
  IsBoxReward = info.boxreward();
  IsClose = info.isclose();
  Load(SevenDayTasks, SevenDayDatas, info.task());
}

int PlayerSevenDayTasks::CurDay() const {
  constexpr int64_t day = 86'400'000;
  return static_cast<int>(std::abs(TimeUtils::GetServerTimeMS() - StartTime) / day) + 1;
}

std::vector<const SevenDayPrototype*> PlayerSevenDayTasks::TasksOfDay(int day) const {
  return SevenDayDatas.FindAll([&](const SevenDayPrototype& row) {
    return row.Round == Round && row.Day == day && SevenDayTasks.Find(row.TaskID);
  });
}

bool PlayerSevenDayTasks::IsHasCanReceiveTask(int day) const {
  return std::ranges::any_of(TasksOfDay(day), [this](const SevenDayPrototype* row) {
    return SevenDayTasks.Find(row->TaskID)->State == TaskState::OnReceive;
  });
}

bool PlayerSevenDayTasks::HasTaskCanGet() const {
  for (int day = 1; day <= std::min(CurDay(), Days); ++day)
    if (!IsClose && IsHasCanReceiveTask(day)) return true;
  return false;
}

int PlayerSevenDayTasks::GetAllCompleteTaskNum() const {
  return static_cast<int>(std::ranges::count_if(
      SevenDayTasks.All(), [](const auto& task) { return task->State == TaskState::Complete; }));
}

void PlayerSevenDayTasks::LoadActivitySevenDayTaskList(const Messages<::ActivityWeekTask>& tasks) {
  Load(ActivitySevenDayTasks, ActivitySevenDayDatas, tasks);
}

}  // namespace game
