#include "features/events/PlayerActivities.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "server/Answer.h"
#include "server/Event.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Tasks.h"
#include "task.pb.h"
#include "weekly.pb.h"

namespace server {

namespace {

// --- What the player's first week and that of the event have in common ---

const game::SevenDayPrototype& RowOf(const WeeklyTask& task) {
  return game::SevenDayDatas[task.id()];
}
const game::SevenDayPrototype& RowOf(const ActivityWeekTask& task) {
  return game::ActivitySevenDayDatas[task.id()];
}

template <class Task>
const game::TaskPrototype& WorkOf(const Task& task) {
  return game::TaskDatas[RowOf(task).TaskID];
}

template <class Task>
bool IsDone(const Task& task) {
  return task.progress() >= WorkOf(task).Progress;
}

template <class Week>
void Count(Week& week, const game::TaskProgress& progress) {
  for (auto& task : *week.mutable_task()) {
    if (WorkOf(task).Type != static_cast<int>(progress.Type)) continue;
    TaskInfo plain;
    plain.set_taskid(WorkOf(task).Id);
    plain.set_taskvalue(task.progress());
    game::TaskData known(plain);
    known.OnUpdateParam(progress);
    task.set_progress(known.TaskValue);
  }
}

template <class Week>
void Begin(Week& week, const game::Table<game::SevenDayPrototype>& rows, int64_t midnight) {
  week.set_round(1);
  week.set_starttime(midnight);
  for (const game::SevenDayPrototype& row : rows) {
    const auto kind = static_cast<game::ETaskType>(game::TaskDatas[row.TaskID].Type);
    if (row.Round == week.round() && game::TaskPlace::Of(kind).IsThere()) week.add_task()->set_id(row.Id);
  }
}

template <class Week, class Reply>
void TakeReward(Player& player, Week& week, int id, Reply& reply) {
  for (auto& task : *week.mutable_task()) {
    if (task.id() != id || !IsDone(task)) continue;
    if (game::TimeUtils::GetTimeMS() < week.starttime() + (RowOf(task).Day - 1) * Day) break;
    if (task.isreward()) throw Refusal(AlreadyTaken);
    task.set_isreward(true);
    player.GiveRewards(WorkOf(task).Rewards, reply);
    return;
  }
  throw Refusal(NotDone);
}

// --- The first week ---

int TakenTasks(const WeeklyTaskInfo& week) {
  return static_cast<int>(std::ranges::count(week.task(), true, &WeeklyTask::isreward));
}

bool IsBoxWaiting(const WeeklyTaskInfo& week) {
  return !week.boxreward() && TakenTasks(week) >= game::SevenDayBoxDatas[week.round()].RequiredTaskNum;
}

// The first week ends after seven days, but not before the player has opened the box and taken all that he
// has earned.
WeeklyTaskInfo& Week(Player& player) {
  auto& week = player.Kept<WeeklyTaskInfo>();
  if (week.round() == 0) Begin(week, game::SevenDayDatas, game::TimeUtils::GetTimeMS() / Day * Day);
  for (const StoryInfo& stage : player.Kept<Init>().story())
    if (stage.iswin())
      Count(week, {game::ETaskType::BattleStorySuccess, 0, stage.chapterid(), stage.areaindex(),
                   stage.stageindex()});
  for (WeeklyTask& task : *week.mutable_task())
    task.set_progress(std::max(task.progress(), CardsRisenFor(player, WorkOf(task))));
  const bool isOver =
      game::TimeUtils::GetTimeMS() >= week.starttime() + game::PlayerSevenDayTasks::Days * Day;
  const bool isWaiting = std::ranges::any_of(
      week.task(), [](const WeeklyTask& task) { return IsDone(task) && !task.isreward(); });
  const bool isAllTaken = week.boxreward() && TakenTasks(week) == week.task_size();
  week.set_isclose(week.isclose() || isAllTaken || (isOver && week.boxreward() && !isWaiting));
  return week;
}

const Answer week(game::SevenDayInfoCommand,
                  [](Player& player, const auto&, auto& reply) { reply = Week(player); });

const TaskCounter count([](Player& player, const game::TaskProgress& progress) {
  Count(player.Kept<WeeklyTaskInfo>(), progress);
});

const Answer takeReward(game::ReceiveWeeklyRewardCommand,
                        [](Player& player, const auto& request, auto& reply) {
                          TakeReward(player, Week(player), request.id(), reply);
                        });

const Answer openBox(game::ReceiveBoxRewardCommand, [](Player& player, const auto& request, auto& reply) {
  WeeklyTaskInfo& week = Week(player);
  if (request.boxid() != week.round() || !IsBoxWaiting(week)) throw Refusal(NotDone);
  week.set_boxreward(true);
  player.GiveRewards(game::SevenDayBoxDatas[week.round()].RewardId, reply);
});

// --- The event ---

constexpr int DryWeek = static_cast<int>(game::ActivityTag::SevenDayActivity);

void BeginDryWeek(Player&, Activity& event) {
  Begin(*event.mutable_weektaskinfo(), game::ActivitySevenDayDatas, event.starttime());
}

void EndDryWeek(Player& player, const Activity& event) {
  std::vector<int> rewards;
  for (const ActivityWeekTask& task : event.weektaskinfo().task())
    if (IsDone(task) && !task.isreward())
      rewards.insert(rewards.end(), WorkOf(task).Rewards.begin(), WorkOf(task).Rewards.end());
  if (!rewards.empty()) SendMail(player, Event::LeftLying, rewards);
}

const Event dryWeek(DryWeek, {.FirstDay = 36, .Begin = &BeginDryWeek, .End = &EndDryWeek});

const TaskCounter countInDryWeek([](Player& player, const game::TaskProgress& progress) {
  if (Activity* event = Event::FindNow(player, DryWeek)) Count(*event->mutable_weektaskinfo(), progress);
});

const Answer takeDryReward(game::ReceiveActivityWeeklyRewardCommand, [](Player& player, const auto& request,
                                                                        auto& reply) {
  TakeReward(player, *Event::Now(player, DryWeek).mutable_weektaskinfo(), request.id(), reply);
});

}  // namespace

}  // namespace server
