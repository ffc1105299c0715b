#include "features/sevendays/PlayerSevenDayTasks.h"

#include "activity_list.pb.h"
#include "features/sevendays/ActivitySevenDayPrototype.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "task.pb.h"
#include "weekly.pb.h"

namespace game {

namespace {

const LoginStep progress(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnUpdateTaskCount +=
      {engine::Nobody, [](const TaskProgress& progress) {
         const auto& tasks = PlayerData::Get().Record<PlayerSevenDayTasks>();
         TaskList::OnUpdateTaskCount(progress, {&tasks.SevenDayTasks, &tasks.ActivitySevenDayTasks});
       }};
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

void PlayerSevenDayTasks::LoadSevenDayTaskList(const Messages<::WeeklyTask>& tasks) {
  Load(SevenDayTasks, SevenDayDatas, tasks);
}

void PlayerSevenDayTasks::LoadActivitySevenDayTaskList(const Messages<::ActivityWeekTask>& tasks) {
  Load(ActivitySevenDayTasks, ActivitySevenDayDatas, tasks);
}

}  // namespace game
