/*
 * Plays main tasks on the main screen against the test server. Each test changes what the server
 * holds, has the game fetch its tasks, lets it run and compares the result in PlayerTasks. What
 * the server keeps is reached by reference, so a test both sets it up and sees it change.
 */
#include "features/tasks/MainTaskTip.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskData.h"
#include "features/tasks/TaskPrototype.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "server/Tasks.h"
#include "task.pb.h"
#include "testing/MainScreenTest.h"
#include "tower.pb.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

using MainTaskTest = MainScreenTest;

TEST_F(MainTaskTest, AFinishedTaskBringsItsRewardAndTheNextTask) {
  // Stays a reference into the server's state, so the check of its id below shows that the server
  // has moved on to task 2 as well.
  auto& state = *PlayerOnServer->Kept<GetTaskInfoResponse>().mutable_taskinfo(0);
  // Exactly the Progress of the row, the least that makes the reward wait.
  state.set_taskvalue(TaskDatas[1].Progress);
  GetTaskInfoCommand.Fetch();
  Play(1);
  engine::World::FindObject("MainTask")->Get<MainTaskTip>()->OnTaskTipsObjClick();
  Play(1);
  Click(engine::World::FindObject("Claim"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(state.taskid(), 2);
  EXPECT_TRUE(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(2));
  EXPECT_FALSE(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(1));
}

// The game shows as done what the server pays for.
TEST_F(MainTaskTest, WhatWasReachedBeforeATaskCounts) {
  MayDiffer.insert({"card 1"});
  constexpr int fiveFloors = 42, towerOfLevel25 = 93;
  auto& tasks = *PlayerOnServer->Kept<GetTaskInfoResponse>().mutable_taskinfo();
  tasks.Clear();
  for (int id : {fiveFloors, towerOfLevel25}) {
    // No value is set, so the count comes as 0. That the reward waits below must follow from the
    // tower and the hero's level.
    TaskInfo& task = *tasks.Add();
    task.set_taskid(id);
    task.set_type(MAIN);
  }
  // The floor that was reached is not won yet, so level 6 stands for five floors.
  PlayerOnServer->Kept<TowerInfoResponse>().set_level(6);
  PlayerOnServer->Kept<Init>().mutable_hero(0)->set_herolevel(25);
  GetTaskInfoCommand.Fetch();
  Play(1);
  for (int id : {fiveFloors, towerOfLevel25})
    EXPECT_EQ(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(id)->State, game::TaskState::OnReceive)
        << id;
}

TEST_F(MainTaskTest, ACardThatRisesCountsOnce) {
  MayDiffer.insert({"card 2"});
  constexpr int twoHeroes = 65, kind = 2, level = 20;
  auto& tasks = *PlayerOnServer->Kept<GetTaskInfoResponse>().mutable_taskinfo();
  tasks.Clear();
  tasks.Add()->set_taskid(twoHeroes);
  tasks[0].set_type(MAIN);
  PlayerOnServer->Kept<Init>().mutable_hero(1)->set_herolevel(level);
  // A rise by one level to 20, so from 19, which the server counts before the game fetches the
  // task.
  server::CountForTasks(*PlayerOnServer, {ETaskType::UpgradeLevelToLevel, 1, kind, level});
  GetTaskInfoCommand.Fetch();
  Play(1);
  // The fetched count already holds this hero, and his level is there to be seen as well. Counting
  // both would give 2.
  EXPECT_EQ(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(twoHeroes)->TaskValue, 1);
}

}  // namespace
}  // namespace game
