#include "features/tasks/MainTaskTip.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskPrototype.h"
#include "model/PlayerData.h"
#include "task.pb.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

using MainTaskTest = MainScreenTest;

TEST_F(MainTaskTest, AFinishedTaskBringsItsRewardAndTheNextTask) {
  auto& state = *PlayerOnServer->Kept<GetTaskInfoResponse>().mutable_taskinfo(0);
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

}  // namespace
}  // namespace game
