#include "battle/sim/UnitPrototype.h"
#include "camp.pb.h"
#include "features/heroes/HeroCommands.h"
#include "features/heroes/PromotePrototype.h"
#include "features/tasks/DailyTaskPrototype.h"
#include "features/tasks/DailyTotalRewardPrototype.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/MainTaskTotalRewardPrototype.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskData.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/HeroData.h"
#include "model/RelicSuitData.h"
#include "model/UnlockPrototype.h"
#include "server/Answer.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Tasks.h"
#include "server/Visit.h"
#include "task.pb.h"
#include "tower.pb.h"

namespace server {

namespace {

using Tasks = google::protobuf::RepeatedPtrField<TaskInfo>;

// --- Which tasks there are ---

// Those that stand in the table begin when they are first asked for.
HeroPromoteTaskResponse& PromoteTasks(Player& player) {
  auto& kept = player.Kept<HeroPromoteTaskResponse>();
  for (const game::PromotePrototype& row : game::PromoteDatas)
    for (int id : row.TaskList)
      if (std::ranges::count(kept.taskinfo(), id, &TaskInfo::taskid) == 0)
        kept.add_taskinfo()->set_taskid(id);
  return kept;
}

// Whether the feature of a task exists in this game.
bool CanBeDone(int task) {
  return game::TaskPlace::Of(static_cast<game::ETaskType>(game::TaskDatas[task].Type)).IsThere();
}

TaskInfo& Add(Tasks& tasks, int id, ::TaskType type) {
  TaskInfo& task = *tasks.Add();
  task.set_taskid(id);
  task.set_type(type);
  return task;
}

template <class Condition>
void Remove(Tasks& tasks, Condition isMeant) {
  tasks.erase(std::remove_if(tasks.begin(), tasks.end(), isMeant), tasks.end());
}

void Count(Tasks& tasks, const game::TaskProgress& progress) {
  for (TaskInfo& task : tasks) {
    game::TaskData known(task);
    if (known.Proto->Type != static_cast<int>(progress.Type)) continue;
    known.OnUpdateParam(progress);
    task.set_taskvalue(known.TaskValue);
  }
}

// Begins the first task of each series. A task whose feature doesn't exist counts as done.
void BeginChapter(int chapter, GetTaskInfoResponse& state) {
  auto& tasks = *state.mutable_taskinfo();
  Remove(tasks, [](const TaskInfo& task) { return task.type() == MAIN; });
  state.set_maintaskcount(0);
  std::set<int> series;
  for (const game::MainTaskPrototype& row : game::MainTaskDatas) {
    if (row.Chapter != chapter || !series.insert(row.Series).second) continue;
    if (CanBeDone(row.TaskId))
      Add(tasks, row.Id, MAIN);
    else
      state.set_maintaskcount(state.maintaskcount() + 1);
  }
}

// Adds a task that ends soon, at the first visit of every second day.
void AddUrgentTask(Player& player, Tasks& tasks, int64_t today) {
  struct Urgent {
    int Task;
    std::array<int, 3> FromStage;  // once it is won
  };
  constexpr Urgent all[] = {{301, {1, 2, 1}}, {302, {2, 1, 4}}, {303, {3, 1, 1}},
                            {304, {2, 1, 2}}, {305, {1, 2, 2}}, {306, {2, 1, 2}}};
  constexpr int everyDays = 2, lastsDays = 3;
  const auto& [id, stage] = all[today / everyDays % std::size(all)];
  if (today % everyDays == 0 && player.HasWon(stage))
    Add(tasks, id, TRIGGER).set_endtime(game::TimeUtils::GetTimeMS() + lastsDays * Day);
}

bool IsWaiting(const TaskInfo& task) {
  return !task.isreward() && task.taskvalue() >= game::TaskData(task).Proto->Progress;
}

// An urgent task goes when its time is over.
const Visit endUrgentTasks([](Player& player, int64_t) {
  auto& tasks = *player.Kept<GetTaskInfoResponse>().mutable_taskinfo();
  auto isOver = [now = game::TimeUtils::GetTimeMS()](const TaskInfo& task) {
    return task.type() == TRIGGER && task.endtime() <= now;
  };
  for (const TaskInfo& task : tasks)
    if (isOver(task) && IsWaiting(task)) SendMail(player, GoodDay, game::TaskData(task).Proto->Rewards);
  Remove(tasks, isOver);
});

void SendWhatWasLeft(Player& player, const GetTaskInfoResponse& yesterday) {
  if (!player.HasWon(game::UnlockDatas["TASK"].UnLockStage)) return;
  int done = yesterday.dailytaskcount();
  std::vector<int> rewards;
  auto add = [&rewards](const std::vector<int>& more) {
    rewards.insert(rewards.end(), more.begin(), more.end());
  };
  for (const TaskInfo& task : yesterday.taskinfo()) {
    if (task.type() != DAILY || !IsWaiting(task) ||
        !player.HasWon(game::DailyTaskDatas[task.taskid()].UnLocakStage))
      continue;
    add(game::TaskData(task).Proto->Rewards);
    ++done;
  }
  for (const game::DailyTotalRewardPrototype& row : game::DailyTotalRewardDatas)
    if (done >= row.RequiedNum && std::ranges::count(yesterday.rewardid(), row.Id) == 0) add(row.Rewards);
  if (!rewards.empty()) SendMail(player, GoodDay, rewards);
}

void BeginDay(Player& player, GetTaskInfoResponse& state, int64_t today) {
  SendWhatWasLeft(player, state);
  auto& tasks = *state.mutable_taskinfo();
  Remove(tasks, [](const TaskInfo& task) { return task.type() == DAILY; });
  for (const game::DailyTaskPrototype& row : game::DailyTaskDatas)
    if (CanBeDone(row.TaskId)) Add(tasks, row.Id, DAILY).set_endtime((today + 1) * Day);
  state.set_dailytaskcount(0);
  state.clear_rewardid();
  AddUrgentTask(player, tasks, today);
  Count(tasks, {game::ETaskType::Login});
}

// Counts tasks that ask for what the player has, not for something that he does.
void CountBelongings(Player& player, Tasks& tasks) {
  const auto& state = player.Kept<Init>();
  auto isAwake = [](const RelicInfo& relic) { return relic.quality() > 0; };
  const auto relics = static_cast<int>(std::ranges::count_if(state.relic(), isAwake));
  const game::RelicSuits suits = game::BuildRelicSuits(state.relic());
  for (int tier = 1; tier <= 3; ++tier) {
    int complete = 0;
    for (const auto& [id, suit] : suits) complete += suit->GetRelicLevel() >= tier;
    Count(tasks, {game::ETaskType::ActivateGroupRelics, complete, tier});
  }
  std::map<game::Race, int> peoples;
  for (const Hero& card : state.hero())
    if (const game::UnitPrototype* unit = game::Units.Find(card.configid())) ++peoples[unit->Race];
  for (const auto& [race, cards] : peoples)
    Count(tasks, {game::ETaskType::GetHero, cards, static_cast<int>(race)});
  Count(tasks, {game::ETaskType::GetHero, state.hero_size()});
  for (const StoryInfo& stage : state.story())
    if (stage.iswin())
      Count(tasks, {game::ETaskType::BattleStorySuccess, 0, stage.chapterid(), stage.areaindex(),
                    stage.stageindex()});
  Count(tasks, {game::ETaskType::ActivateSingerRelics, relics, 0});
  for (TaskInfo& task : tasks)
    task.set_taskvalue(std::max(task.taskvalue(), CardsRisenFor(player, *game::TaskData(task).Proto)));
  Count(tasks, {game::ETaskType::BattleTowerSuccess, std::max(player.Kept<TowerInfoResponse>().level(), 1)});
  for (const CampInfo& camp : player.Kept<CampInfoResponse>().campinfo())
    Count(tasks, {game::ETaskType::BattleCampSuccess, camp.camplevel() - 1, camp.campid()});
}

GetTaskInfoResponse& TasksOfToday(Player& player) {
  auto& state = player.Kept<GetTaskInfoResponse>();
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (std::ranges::none_of(state.taskinfo(), [now](const TaskInfo& task) {
        return task.type() == DAILY && task.endtime() > now;
      }))
    BeginDay(player, state, now / Day);
  return state;
}

GetTaskInfoResponse& Today(Player& player) {
  auto& state = TasksOfToday(player);
  CountBelongings(player, *state.mutable_taskinfo());
  return state;
}

const Answer tasks(game::GetTaskInfoCommand, [](Player& player, const auto&, auto& reply) {
  reply = Today(player);
  for (TaskInfo& task : *reply.mutable_taskinfo())
    if (task.type() == DAILY) task.clear_endtime();  // the game shows those of others
});
const Answer promoteTasks(game::GetPromoteTaskInfoCommand,
                          [](Player& player, const auto&, auto& reply) { reply = PromoteTasks(player); });

// --- Rewards ---

// A task that is done, and its row.
std::pair<TaskInfo*, const game::TaskPrototype*> FindDone(Player& player, int id, ::TaskType type) {
  for (TaskInfo& task : *Today(player).mutable_taskinfo()) {
    if (task.taskid() == id && task.type() == type && IsWaiting(task))
      return {&task, game::TaskData(task).Proto};
  }
  throw Refusal(NotDone);
}

const Answer takeMainReward(game::ReceiveMainTaskRewardCommand, [](Player& player, const auto& request,
                                                                   auto& reply) {
  const auto [task, work] = FindDone(player, request.taskid(), MAIN);
  player.GiveRewards(work->Rewards, reply);
  auto& state = Today(player);
  state.set_maintaskcount(state.maintaskcount() + 1);
  reply.set_taskcount(state.maintaskcount());
  task->set_isreward(true);
  const game::MainTaskPrototype& row = game::MainTaskDatas[request.taskid()];
  const auto* next = game::MainTaskDatas.FindFirst([&](const auto& later) {
    return later.Chapter == row.Chapter && later.Series == row.Series && later.Sort == row.Sort + 1;
  });
  if (!next) return;
  task->set_taskid(next->Id);
  task->set_taskvalue(0);
  task->set_isreward(false);
  CountBelongings(player, *state.mutable_taskinfo());
  *reply.mutable_nexttask() = *task;
});

const Answer beginNextChapter(game::ToNextChapterMainTaskCommand, [](Player& player, const auto&,
                                                                     auto& reply) {
  auto& state = Today(player);
  int chapter = 0;
  for (const TaskInfo& task : state.taskinfo()) {
    if (task.type() != MAIN) continue;
    if (!task.isreward()) throw Refusal(NotDone);
    chapter = game::MainTaskDatas[task.taskid()].Chapter;
  }
  const game::MainTaskTotalRewardPrototype& row = game::MainTaskTotalRewardDatas[chapter];
  if (state.ischapterreward() || state.maintaskcount() < row.RequiedNum) throw Refusal(NotDone);
  player.GiveRewards(row.Rewards, reply);
  if (!game::MainTaskTotalRewardDatas.Contains(chapter + 1)) return state.set_ischapterreward(true);
  BeginChapter(chapter + 1, state);
  CountBelongings(player, *state.mutable_taskinfo());
  reply.set_taskcount(state.maintaskcount());
  for (const TaskInfo& task : state.taskinfo())
    if (task.type() == MAIN) *reply.add_taskinfo() = task;
});

const Answer takeDailyReward(game::ReceiveDailyTaskRewardCommand,
                             [](Player& player, const auto& request, auto& reply) {
                               const auto [task, work] = FindDone(player, request.taskid(), DAILY);
                               player.GiveRewards(work->Rewards, reply);
                               task->set_isreward(true);
                               auto& state = Today(player);
                               state.set_dailytaskcount(state.dailytaskcount() + 1);
                               reply.set_taskcount(state.dailytaskcount());
                             });

const Answer takeRewardOfDay(game::GetDailyTotalRewardCommand, [](Player& player, const auto& request,
                                                                  auto& reply) {
  auto& state = Today(player);
  const game::DailyTotalRewardPrototype* row = game::DailyTotalRewardDatas.Find(request.index());
  if (!row || state.dailytaskcount() < row->RequiedNum || std::ranges::count(state.rewardid(), row->Id) > 0)
    throw Refusal(NotDone);
  player.GiveRewards(row->Rewards, reply);
  state.add_rewardid(row->Id);
  *reply.mutable_rewardid() = state.rewardid();
});

const Answer takeUrgentReward(game::ReceiveTriggerTaskRewardCommand,
                              [](Player& player, const auto& request, auto& reply) {
                                const auto [task, work] = FindDone(player, request.taskid(), TRIGGER);
                                if (task->endtime() <= game::TimeUtils::GetTimeMS()) throw Refusal(NotDone);
                                player.GiveRewards(work->Rewards, reply);
                                Remove(*Today(player).mutable_taskinfo(), [&request](const TaskInfo& each) {
                                  return each.taskid() == request.taskid();
                                });
                              });

std::vector<TaskCounter::Steps>& Counters() {
  static std::vector<TaskCounter::Steps> counters;
  return counters;
}

}  // namespace

int CardsRisenFor(Player& player, const game::TaskPrototype& work) {
  const auto type = static_cast<game::ETaskType>(work.Type);
  const bool isForStars = type == game::ETaskType::UpgradeStarToStar;
  if (!isForStars && type != game::ETaskType::UpgradeLevelToLevel) return 0;
  const int kind = work.TaskParam.at(0), height = work.TaskParam.at(1);
  return static_cast<int>(std::ranges::count_if(player.Kept<Init>().hero(), [&](const Hero& card) {
    return (kind == 0 || kind == game::TaskKindOf(game::HeroData(card))) &&
           (isForStars ? card.star() : card.herolevel()) >= height;
  }));
}

TaskCounter::TaskCounter(Steps steps) {
  Counters().push_back(steps);
}

void CountForTasks(Player& player, const game::TaskProgress& progress) {
  // Without the belongings, among which a card that has just risen would count already.
  Count(*TasksOfToday(player).mutable_taskinfo(), progress);
  Count(*PromoteTasks(player).mutable_taskinfo(), progress);
  for (TaskCounter::Steps count : Counters()) count(player, progress);
}

}  // namespace server
