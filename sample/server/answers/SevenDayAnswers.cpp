#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Tasks.h"
#include "task.pb.h"
#include "weekly.pb.h"

namespace server {

namespace {

constexpr int NotDone = 9, AlreadyTaken = 93;
constexpr int64_t Day = 86'400'000;

const game::TaskPrototype& WorkOf(const WeeklyTask& task) {
  return game::TaskDatas[game::SevenDayDatas[task.id()].TaskID];
}

bool IsDone(const WeeklyTask& task) {
  return task.progress() >= WorkOf(task).Progress;
}

void Count(WeeklyTaskInfo& week, const game::TaskProgress& progress) {
  for (WeeklyTask& task : *week.mutable_task()) {
    if (WorkOf(task).Type != static_cast<int>(progress.Type)) continue;
    TaskInfo plain;
    plain.set_taskid(WorkOf(task).Id);
    plain.set_taskvalue(task.progress());
    game::TaskData known(plain);
    known.OnUpdateParam(progress);
    task.set_progress(known.TaskValue);
  }
}

// The first day begins at midnight, so that all others do.
void Begin(WeeklyTaskInfo& week) {
  week.set_round(1);
  week.set_starttime(game::TimeUtils::GetTimeMS() / Day * Day);
  for (const game::SevenDayPrototype& row : game::SevenDayDatas) {
    const auto kind = static_cast<game::ETaskType>(game::TaskDatas[row.TaskID].Type);
    if (row.Round == week.round() && game::TaskPlace::Of(kind).IsThere()) week.add_task()->set_id(row.Id);
  }
}

int TakenTasks(const WeeklyTaskInfo& week) {
  return static_cast<int>(std::ranges::count(week.task(), true, &WeeklyTask::isreward));
}

bool IsBoxWaiting(const WeeklyTaskInfo& week) {
  return !week.boxreward() && TakenTasks(week) >= game::SevenDayBoxDatas[week.round()].RequiredTaskNum;
}

// After seven days it ends, but not before the player has taken all that he has earned.
WeeklyTaskInfo& Week(Player& player) {
  auto& week = player.Kept<WeeklyTaskInfo>();
  if (week.round() == 0) Begin(week);
  for (const StoryInfo& stage : player.Kept<Init>().story())
    if (stage.iswin())
      Count(week, {game::ETaskType::BattleStorySuccess, 0, stage.chapterid(), stage.areaindex(),
                   stage.stageindex()});
  const bool isOver =
      game::TimeUtils::GetTimeMS() >= week.starttime() + game::PlayerSevenDayTasks::Days * Day;
  const bool isWaiting = IsBoxWaiting(week) || std::ranges::any_of(week.task(), [](const WeeklyTask& task) {
                           return IsDone(task) && !task.isreward();
                         });
  const bool isAllTaken = week.boxreward() && TakenTasks(week) == week.task_size();
  week.set_isclose(week.isclose() || isAllTaken || (isOver && !isWaiting));
  return week;
}

const Answer week(game::SevenDayInfoCommand,
                  [](Player& player, const auto&, auto& reply) { reply = Week(player); });

const TaskCounter count([](Player& player, const game::TaskProgress& progress) {
  Count(player.Kept<WeeklyTaskInfo>(), progress);
});

const Answer takeReward(game::ReceiveWeeklyRewardCommand, [](Player& player, const auto& request,
                                                             auto& reply) {
  for (WeeklyTask& task : *Week(player).mutable_task()) {
    if (task.id() != request.id() || !IsDone(task)) continue;
    const int64_t opensAt = Week(player).starttime() + (game::SevenDayDatas[task.id()].Day - 1) * Day;
    if (game::TimeUtils::GetTimeMS() < opensAt) break;
    if (task.isreward()) throw Refusal(AlreadyTaken);
    task.set_isreward(true);
    for (int reward : WorkOf(task).Rewards) player.GiveReward(reward, reply);
    return;
  }
  throw Refusal(NotDone);
});

const Answer openBox(game::ReceiveBoxRewardCommand, [](Player& player, const auto& request, auto& reply) {
  WeeklyTaskInfo& week = Week(player);
  if (request.boxid() != week.round() || !IsBoxWaiting(week)) throw Refusal(NotDone);
  week.set_boxreward(true);
  for (int reward : game::SevenDayBoxDatas[week.round()].RewardId) player.GiveReward(reward, reply);
});

}  // namespace

}  // namespace server
