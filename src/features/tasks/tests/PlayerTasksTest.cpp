/*
 * Tests how the player's tasks count, wait, end and make room for others, and how jobs and red
 * points follow. A test writes the table rows it needs, logs in, and then feeds in messages as the
 * server would send them or progress as the player would make it. Task and Mission build such
 * messages, and Tasks gives the logged-in player's list.
 */
#include "features/tasks/PlayerTasks.h"

#include "bounty.pb.h"
#include "features/jobs/PlayerBounty.h"
#include "model/HeroOccupyType.h"
#include "model/TaskProgress.h"
#include "model/tests/CardsTest.h"
#include "settings/SettingUtil.h"
#include "task.pb.h"
#include "ui/RedPointSystem.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class PlayerTasksTest : public CardsTest {
 protected:
  // TRASHY by default, so that the id leads straight to a row of TaskDatas. A main or daily task
  // needs a row in its own table as well.
  static ::TaskInfo Task(int id, int value = 0, ::TaskType type = ::TRASHY) {
    ::TaskInfo task;
    task.set_taskid(id);
    task.set_taskvalue(value);
    task.set_type(type);
    return task;
  }
  static ::BountyTaskInfo Mission(int64_t uuid, const std::vector<int64_t>& heroes = {}) {
    ::BountyTaskInfo mission;
    mission.set_uuid(uuid);
    mission.mutable_heroid()->Assign(heroes.begin(), heroes.end());
    return mission;
  }
  TaskList& Tasks() { return PlayerData::Get().Record<PlayerTasks>().Tasks; }
};

TEST_F(PlayerTasksTest, EachKindCountsInItsOwnWay) {
  // Wanted becomes the row's taskPara, and Before and After are the counts around one report. Each
  // row has a progress of 20. So for a story task that wants 2, a win at 3 gives 20 at once, a win
  // at 1 leaves the 3 it had, and one at 2 gives the stage's number, 14, but never less than
  // before.
  struct {
    const char* Wanted;
    int Before;
    TaskProgress Progress;
    int After;
  } cases[] = {
      {"", 2, {ETaskType::ShopBuy, 3}, 5},
      {"2", 3, {ETaskType::BattleStorySuccess, 0, 2, 3, 4}, 14},
      {"2", 14, {ETaskType::BattleStorySuccess, 0, 2, 1, 1}, 14},
      {"2", 3, {ETaskType::BattleStorySuccess, 0, 3, 1, 1}, 20},
      {"2", 3, {ETaskType::BattleStorySuccess, 0, 1, 9, 1}, 3},
      {"", 3, {ETaskType::BattleStorySuccess, 0, 3, 1, 1}, 3},
      {"2, 30", 0, {ETaskType::UpgradeLevelToLevel, 3, 2, 31}, 1},
      {"2, 30", 0, {ETaskType::UpgradeLevelToLevel, 2, 2, 32}, 0},
      {"0, 4", 0, {ETaskType::UpgradeStarToStar, 1, 3, 4}, 1},
      {"1, 4", 0, {ETaskType::UpgradeStarToStar, 1, 3, 4}, 0},
      {"0", 9, {ETaskType::GetHero, 7}, 7},
      {"3", 9, {ETaskType::GetHero, 7, 2}, 9},
      {"0", 9, {ETaskType::BattleCampSuccess, 7, 2}, 9},
      {"", 3, {ETaskType::BattleTowerSuccess, 1}, 0},
      {"1001", 1, {ETaskType::UnitKillCount, 5, 1001}, 6},
      {"1001", 1, {ETaskType::UnitKillCount, 5, 1002}, 1},
      {"", 0, {ETaskType::RechargeWeek, 5}, 1},
  };
  std::string rows;
  for (const auto& expected : cases) {
    // The place in the array, counted from 1. It is worked out from the address, so expected has
    // to be a reference and not a copy.
    std::string id = std::to_string(&expected - cases + 1);
    std::string type = std::to_string(static_cast<int>(expected.Progress.Type));
    // A comma goes before each row but the first.
    rows += (rows.empty() ? "" : ",") + (R"({"progress": 20, "id": )" + id + R"(, "type": )" + type);
    rows += std::string(R"(, "taskPara": [)") + expected.Wanted + "]}";
  }
  Write("td_task_data", rows);
  Login();
  for (const auto& expected : cases) {
    int id = static_cast<int>(&expected - cases) + 1;
    // Each case has a list of its own, as several share a type and would count each other's
    // progress.
    TaskList list;
    list.Update(Task(id, expected.Before));
    TaskList::OnUpdateTaskCount(expected.Progress, {&list});
    EXPECT_EQ(list.Find(id)->TaskValue, expected.After) << "case " << id;
  }
}

TEST_F(PlayerTasksTest, ATaskWaitsForItsRewardOnce) {
  // Type 6 is what ShopBuy counts for. Task 2 has another type and must not move.
  Write("td_task_data", R"({"id": 1, "type": 6, "progress": 5}, {"id": 2, "type": 1, "progress": 5})");
  PlayerData& player = Login();
  Tasks().Update(Task(1, 4));
  Tasks().Update(Task(2, 4));
  // Kept to the end: later messages must change this very object, not put another in its place.
  auto buy = Tasks().Find(1);
  int changes = 0;
  player.OnPlayerDataChanged(PlayerDataKey::Task) +=
      {engine::Nobody, [&changes](PlayerDataKey) { ++changes; }};
  player.OnUpdateTaskCount({ETaskType::ShopBuy});
  EXPECT_EQ(buy->State, TaskState::OnReceive);
  EXPECT_EQ(Tasks().Find(2)->State, TaskState::NotComplete);
  // One report that moves one task tells of the change once.
  EXPECT_EQ(changes, 1);

  ::TaskInfo received = Task(1, 5);
  received.set_isreward(true);
  Tasks().Update(received);
  // More progress must not make a reward that was taken wait again.
  player.OnUpdateTaskCount({ETaskType::ShopBuy});
  EXPECT_EQ(buy->State, TaskState::Complete);

  // The next day has other tasks.
  ExpectError("there is no row for task 3");
  Messages<::TaskInfo> today;
  *today.Add() = Task(3);
  *today.Add() = Task(1);
  Tasks().Load(today);
  // Task 2 is gone because the message lacks it, and 3 is left out because it has no row. Task 1
  // is still the same object, but open again.
  EXPECT_EQ(Tasks().All(), std::vector{buy});
  EXPECT_EQ(buy->State, TaskState::NotComplete);
}

TEST_F(PlayerTasksTest, DailyTasksWaitForTheStoryAndTriggeredOnesEnd) {
  Write("td_task_data", R"({"id": 1}, {"id": 2})");
  // Task 10 uses row 1 of the task table and waits for stage 1, 1, 2.
  Write("td_daily_task_data", R"({"id": 10, "taskId": 1, "unlockStage": [1, 1, 2]})");
  ::StoryInfo* stage = State.add_story();
  // The player is at 1, 1, 1, one short of the stage that the daily task waits for.
  stage->set_chapterid(1);
  stage->set_areaindex(1);
  stage->set_stageindex(1);
  State.set_servertime(1'000'000);
  PlayerData& player = Login();
  Tasks().Update(Task(10, 0, ::DAILY));
  ::TaskInfo triggered = Task(2, 0, ::TRIGGER);
  // One second after the server's time, as both count milliseconds.
  triggered.set_endtime(1'001'000);
  Tasks().Update(triggered);
  // Held back but not lost: it turns up below without another Update.
  EXPECT_EQ(Tasks().OfType(TaskType::Daily).size(), 0);
  EXPECT_EQ(Tasks().OfType(TaskType::Trigger).size(), 1);

  // The same record moves on to the awaited stage, which is now won.
  stage->set_stageindex(2);
  stage->set_iswin(true);
  player.UpdateLevelInfo(State.story());
  // Takes the clock past the end of the trigger task, which leaves without a message from the
  // server.
  RunSeconds(2);
  EXPECT_EQ(Tasks().OfType(TaskType::Daily).size(), 1);
  EXPECT_EQ(Tasks().OfType(TaskType::Trigger).size(), 0);

  // Ten seconds after the login, of which about two have passed, so the end is ahead again.
  triggered.set_endtime(1'010'000);
  Tasks().Update(triggered);
  EXPECT_EQ(Tasks().OfType(TaskType::Trigger).size(), 1) << "it has come again";
}

TEST_F(PlayerTasksTest, ATriggeredTaskIsNewOnce) {
  Write("td_task_data", R"({"id": 2})");
  Login();
  ::GetTaskInfoResponse tasks;
  ::TaskInfo& triggered = *tasks.add_taskinfo() = Task(2, 0, ::TRIGGER);
  // Loads the same task with the given end and tells whether that marked it as new. The mark is
  // cleared afterwards, so that each call sees just its own.
  auto isNewWhenItEndsAt = [&](int64_t end) {
    triggered.set_endtime(end);
    PlayerData::Get().Record<PlayerTasks>().Load(tasks);
    const bool isNew = SettingUtil::GetTriggerTask();
    SettingUtil::SetTriggerTask(false);  // the player has seen it
    return isNew;
  };
  EXPECT_TRUE(isNewWhenItEndsAt(1000));
  EXPECT_FALSE(isNewWhenItEndsAt(1000)) << "at the next login";
  // The id is the same, but another end makes it a new task.
  EXPECT_TRUE(isNewWhenItEndsAt(2000));
}

TEST_F(PlayerTasksTest, TheNextChapterHasItsOwnMainTasks) {
  Write("td_task_data", R"({"id": 1})");
  // The three main tasks share row 1, so their own ids alone tell them apart.
  Write("td_main_task_data", R"({"id": 10, "taskId": 1}, {"id": 11, "taskId": 1}, {"id": 20, "taskId": 1})");
  Write("td_daily_task_data", R"({"id": 30, "taskId": 1})");
  auto& tasks = Login().Record<PlayerTasks>();
  for (int id : {10, 11}) Tasks().Update(Task(id, 0, ::MAIN));
  Tasks().Update(Task(30, 0, ::DAILY));

  ::ToNextChapterMainTaskResponse next;
  *next.add_taskinfo() = Task(20, 0, ::MAIN);
  // Tasks 10 and 11 of the old chapter go, the daily one stays, and 20 comes after it.
  tasks.BeginChapter(next);
  EXPECT_EQ(Tasks().All(), (std::vector{Tasks().Find(30), Tasks().Find(20)}));
  EXPECT_FALSE(tasks.IsChapterReward);

  // Without tasks in the reply no chapter follows: the old tasks stay, and the reward counts as
  // taken.
  tasks.BeginChapter({});
  EXPECT_TRUE(Tasks().Find(20));
  EXPECT_TRUE(tasks.IsChapterReward);
}

TEST_F(PlayerTasksTest, ABountyKeepsItsCardsBusyUntilItIsCollected) {
  PlayerData& player = Login();
  auto& board = player.Record<PlayerBounty>();
  ::BountyInfoResponse info;
  info.mutable_info()->set_level(1);
  *info.add_task() = Mission(1);
  *info.add_task() = Mission(2);
  board.OnLoadBountyInfo(info);
  // Card 700 goes on mission 2, which makes it busy.
  board.OnUpdateBountyData(Mission(2, {700}));
  EXPECT_TRUE(HeroOccupation::IsBusy(HeroOccupyType::OfferReward, player, 700));

  ::ReceiveBountyRewardResponse reply;
  reply.mutable_bountyinfo()->set_level(2);
  *reply.add_task() = Mission(3);
  // Mission 2 is collected and 3 takes its place, so there are two on the board again and card 700
  // is free.
  board.OnReceived(reply, 2);
  EXPECT_FALSE(HeroOccupation::IsBusy(HeroOccupyType::OfferReward, player, 700));
  EXPECT_EQ(board.BountyDataList().size(), 2);
  EXPECT_TRUE(engine::World::Find<TipDialog>());
}

TEST_F(PlayerTasksTest, RedPointsTellOfRewardsAndOfWhoIsBack) {
  using enum RedPointFunctionBranch;
  Write("td_task_data", R"({"id": 1, "type": 6, "progress": 5})");
  State.set_servertime(1'000'000);
  PlayerData& player = Login();
  // With no main tasks there is none that isn't Complete, and the chapter's reward has not been
  // taken.
  EXPECT_TRUE(RedPointSystem::Holds(IsHasNextChapterTask)) << "no main task is left";
  ::TaskInfo triggered = Task(1, 4, ::TRIGGER);
  // Far enough ahead that the task can't end during the test.
  triggered.set_endtime(9'000'000);
  Tasks().Update(triggered);
  // A count of 4 is one short of 5. That this is false also shows that Update, unlike Load,
  // doesn't mark a trigger task as new.
  EXPECT_FALSE(RedPointSystem::Holds(IsHasTaskReceive));
  player.OnUpdateTaskCount({ETaskType::ShopBuy});
  EXPECT_TRUE(RedPointSystem::Holds(IsHasTriggerTaskReceive));
  EXPECT_TRUE(RedPointSystem::Holds(IsHasTaskReceive));
  EXPECT_FALSE(RedPointSystem::Holds(IsHasDailyTaskReceive));

  auto& board = player.Record<PlayerBounty>();
  ::BountyTaskInfo mission = Mission(1);
  // The mission lasts two seconds, so the three that run below see it end.
  mission.set_starttime(1'000'000);
  mission.set_endtime(1'002'000);
  board.OnUpdateBountyData(mission);
  RunSeconds(3);
  EXPECT_FALSE(RedPointSystem::Holds(IsHasOfferAReward)) << "nobody has gone";
  // The same mission, long since over, brings a reward as soon as a card is on it.
  mission.add_heroid(700);
  board.OnUpdateBountyData(mission);
  EXPECT_TRUE(RedPointSystem::Holds(IsHasOfferAReward));
}

}  // namespace

}  // namespace game
