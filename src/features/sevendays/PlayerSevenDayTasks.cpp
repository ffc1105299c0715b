/*
 * Keeps the state of both seven-day weeks and answers what can be claimed. A server reply goes
 * through Load, which turns its row ids into tasks by way of the design table; later progress
 * reaches the task lists through the handler added at the first login. Whether a reward was taken
 * is kept by row, apart from the task's own progress, and StateOf joins the two.
 */
#include "features/sevendays/PlayerSevenDayTasks.h"

#include "activity_list.pb.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "foundation/TimeUtils.h"
#include "model/FeatureFetch.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "task.pb.h"
#include "ui/RedPointSystem.h"
#include "weekly.pb.h"

namespace game {

namespace {

const FeatureFetch today(
    FunctionType::WeeklyReward, [] { SevenDayInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

const LoginStep progress(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnUpdateTaskCount += {engine::Nobody, [](const TaskProgress& progress) {
                                 const auto& first = PlayerData::Get().Record<PlayerSevenDayTasks>();
                                 const auto& event = PlayerData::Get().Record<PlayerSevenDayActivity>();
                                 TaskList::OnUpdateTaskCount(progress, {&first.Tasks, &event.Tasks});
                               }};
});

// Only the first week lights this point; the event has no part in it.
const RedPointCondition reward(RedPointFunctionBranch::HasSevenDayTaskCanGet, [] {
  const auto& week = PlayerData::Get().Record<PlayerSevenDayTasks>();
  return !week.IsClose && week.HasTaskCanGet();
});

// The server names the rows of the week, of which each holds a task.
template <class Info>
void Load(SevenDayWeek& week, const Info& info) {
  week.Round = info.round();
  week.StartTime = info.starttime();
  // The reply replaces the old state, so rows taken in an earlier round must not stay behind.
  week.Taken.clear();
  Messages<::TaskInfo> tasks;
  for (const auto& task : info.task()) {
    const SevenDayPrototype* row = week.Rows.Find(task.id());
    // A row that the design table does not know is skipped, along with its taken mark.
    if (!row) continue;
    ::TaskInfo& plain = *tasks.Add();
    plain.set_taskid(row->TaskID);
    plain.set_taskvalue(task.progress());
    if (task.isreward()) week.Taken.insert(row->Id);
  }
  week.Tasks.Load(tasks);
}

}  // namespace

void PlayerSevenDayTasks::UpdateData(const ::WeeklyTaskInfo& info) {
  Load(*this, info);
  IsBoxReward = info.boxreward();
  IsClose = info.isclose();
}

void PlayerSevenDayActivity::UpdateData(const ::ActivityWeekTaskInfo& info) {
  Load(*this, info);
}

bool PlayerSevenDayTasks::IsBoxWaiting() const {
  const SevenDayBoxPrototype* box = SevenDayBoxDatas.Find(Round);
  // Counts the rewards taken, not the tasks done: with 10 required, ten finished tasks of which
  // nine are claimed do not open the box.
  return box && !IsBoxReward && GetAllCompleteTaskNum() >= box->RequiredTaskNum;
}

TaskState SevenDayWeek::StateOf(const SevenDayPrototype& row) const {
  // A taken row is complete whatever its task says. Otherwise the task must be in the list, which
  // holds for rows from TasksOfDay.
  return Taken.contains(row.Id) ? TaskState::Complete : Tasks.Find(row.TaskID)->State;
}

int SevenDayWeek::CurDay() const {
  constexpr int64_t day = 86'400'000;
  // Whole days since the start, plus one: 36 hours in, the division gives 1 and the day is 2.
  return static_cast<int>(std::abs(TimeUtils::GetServerTimeMS() - StartTime) / day) + 1;
}

std::vector<const SevenDayPrototype*> SevenDayWeek::TasksOfDay(int day) const {
  return Rows.FindAll([&](const SevenDayPrototype& row) {
    return row.Round == Round && row.Day == day && Tasks.Find(row.TaskID);
  });
}

bool SevenDayWeek::IsHasCanReceiveTask(int day) const {
  return std::ranges::any_of(TasksOfDay(day), [this](const SevenDayPrototype* row) {
    return StateOf(*row) == TaskState::OnReceive;
  });
}

bool SevenDayWeek::HasTaskCanGet() const {
  // On day 10 only days 1 to 7 are searched; on day 3 the later ones are left out even if their
  // tasks are done.
  for (int day = 1; day <= std::min(CurDay(), Days); ++day)
    if (IsHasCanReceiveTask(day)) return true;
  return false;
}

}  // namespace game
