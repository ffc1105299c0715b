/*
 * Plays the seven-day tasks with a client and a server that the test holds both. A test changes
 * what the server keeps, lets Ask fetch it, and compares the red point, the dialog or the player's
 * record with what should follow. Later days come by moving the clock. The last test needs no
 * player: it checks that the design tables fit together.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayDialog.h"
#include "features/sevendays/SevenDayPanel.h"
#include "features/tasks/TaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "server/Tasks.h"
#include "story.pb.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"
#include "weekly.pb.h"

namespace game {
namespace {

constexpr int SecondsOfDay = 24 * 3600;

class SevenDayTest : public MainScreenTest {
 protected:
  // The player has won the first chapter since he came.
  SevenDayTest() {
    // Client and server each keep the chapter, so both are set before the first Ask.
    PlayerData::Get().CurMaxChapterID = 2;
    PlayerOnServer->Kept<Init>().set_curchapterid(2);
    Ask();
    EXPECT_EQ(Week().Round, 1);
  }

  static const PlayerSevenDayTasks& Week() { return PlayerData::Get().Record<PlayerSevenDayTasks>(); }
  // A change made here does not reach Week() by itself; Ask has to fetch it.
  WeeklyTaskInfo& OnServer() { return PlayerOnServer->Kept<WeeklyTaskInfo>(); }
  static bool HasNews() { return RedPointSystem::Holds(RedPointFunctionBranch::HasSevenDayTaskCanGet); }

  void Ask() {
    SevenDayInfoCommand.Fetch();
    PlayUntil(&HasSettled);
  }
  SevenDayDialog* Open() {
    DialogManager::CloseAll();
    FeatureDoor::Enter("WeeklyReward");
    Play(1);
    return DialogManager::FindDialog<SevenDayDialog>();
  }
};

TEST_F(SevenDayTest, WhatWasDoneIsPaidOnceOnItsDayAndLater) {
  MayDiffer.insert({"promotion task"});
  EXPECT_FALSE(HasNews());
  server::CountForTasks(*PlayerOnServer, {ETaskType::BattleStory, 5});
  // The battles were counted on the server alone, so the red point waits for this fetch.
  Ask();
  EXPECT_TRUE(HasNews());
  SevenDayDialog* dialog = Open();
  ASSERT_TRUE(dialog);
  Click(dialog->Days->Tasks->Host()->Child(0)->Find("Claim"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(Week().GetAllCompleteTaskNum(), 1);
  EXPECT_FALSE(HasNews());

  // The same task of the second day is done already, but nobody can take what isn't there yet.
  ReceiveWeeklyRewardRequest early;
  // Row 421 belongs to day 2. The bare request and the tab are both tried, and both must leave one
  // task claimed and day 1 chosen.
  early.set_id(421);
  ReceiveWeeklyRewardCommand.Send(early);
  dialog = Open();
  dialog->Days->ChangeTab(2);
  EXPECT_TRUE(engine::World::Find<TipDialog>());
  EXPECT_EQ(dialog->Days->SelectDay(), 1);
  PlayUntil(&HasSettled);
  EXPECT_EQ(Week().GetAllCompleteTaskNum(), 1);

  // One day, 86400 seconds, is enough for day 2 to open. The red point returns without another Ask
  // in the test.
  engine::Clock::AdvanceForTest(SecondsOfDay);
  Play(2);
  EXPECT_TRUE(HasNews());
  dialog = Open();
  dialog->Days->ChangeTab(2);
  EXPECT_EQ(dialog->Days->SelectDay(), 2);
}

TEST_F(SevenDayTest, TwoDaysMayAskForTheSame) {
  constexpr int first = 411, same = 499;
  // The added row asks on day 2 for task 411. The other rows stay, since row 411 is read below,
  // and an empty answer means that nothing was wrong with the text.
  ASSERT_EQ(
      SevenDayDatas.Read(R"({"td_weekly_reward_data": [{"id": 499, "round": 1, "day": 2, "taskId": 411}]})",
                         AnyTable::Absent::Stay),
      "");
  WeeklyTaskInfo info;
  info.set_round(1);
  for (int row : {first, same}) {
    WeeklyTask& task = *info.add_task();
    task.set_id(row);
    task.set_progress(5);
  }
  PlayerSevenDayTasks week;
  week.UpdateData(info);
  // Both rows have progress 5 and only row 411 is taken. Row 499 must still be claimable, so
  // claims are kept by row and not by task.
  week.Taken.insert(first);
  EXPECT_EQ(week.StateOf(SevenDayDatas[same]), TaskState::OnReceive);
  EXPECT_EQ(week.StateOf(SevenDayDatas[first]), TaskState::Complete);
}

TEST_F(SevenDayTest, CardsThatRoseBeforeCount) {
  MayDiffer.insert({"card"});
  // The levels are written straight into the server's cards, with no event to count, so the
  // progress of 2 must come from the cards themselves.
  for (Hero& card : *PlayerOnServer->Kept<Init>().mutable_hero()) card.set_herolevel(12);
  Ask();
  constexpr int twoSoldiers = 422;
  EXPECT_EQ(std::ranges::find(OnServer().task(), twoSoldiers, &WeeklyTask::id)->progress(), 2);
}

TEST_F(SevenDayTest, ACardThatComesWithItsLevelsCounts) {
  constexpr int twoSoldiers = 422, withTenLevels = 24;
  ReceiveWeeklyRewardResponse won;
  PlayerOnServer->GiveRewards(std::array{withTenLevels}, won);
  // There is no Ask after this, so the 1 below is what the client counted by itself while it
  // handled the reward.
  RewardManager::HandleRewardList(won.reward(), {.OpenWnd = false});
  EXPECT_EQ(Week().Tasks.Find(twoSoldiers)->TaskValue, 1);
}

TEST_F(SevenDayTest, TheWeekDoesNotEndBeforeTheBoxIsTaken) {
  int taken = 0;
  // The counter rises before it is compared: the tasks at 0 to 13 are marked as claimed, and the
  // one at 14 is the first left over.
  for (WeeklyTask& task : *OnServer().mutable_task()) task.set_isreward(++taken <= 14);
  engine::Clock::AdvanceForTest(9 * SecondsOfDay);
  Ask();
  ASSERT_TRUE(FeatureDoor::IsOpen("WeeklyReward")) << "Who comes twice a week can still get there.";
  OnServer().mutable_task(14)->set_progress(1000);
  Ask();
  EXPECT_TRUE(HasNews());
  SevenDayDialog* dialog = Open();
  ReceiveWeeklyRewardRequest last;
  last.set_id(OnServer().task(14).id());
  ReceiveWeeklyRewardCommand.Send(last);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  DialogManager::FindDialog<RewardDialog>()->CloseDialog();
  Play(5);
  EXPECT_FALSE(HasNews()) << "tasks alone are marked";
  ASSERT_TRUE(dialog->IsShowing()) << "the jar is full";
  Click(dialog->Open->Host());
  EXPECT_TRUE(PlayUntil([] { return Week().IsBoxReward; }));
  Ask();
  EXPECT_FALSE(FeatureDoor::IsOpen("WeeklyReward"));
}

TEST_F(ContentTest, SevenDays) {
  // A const reference to a temporary keeps it alive to the end of the scope, so both weeks can be
  // used in the loop.
  const SevenDayWeek& first = PlayerSevenDayTasks();
  const SevenDayWeek& event = PlayerSevenDayActivity();
  for (const SevenDayWeek* week : {&first, &event}) {
    Refers(week->Rows, &SevenDayPrototype::TaskID, TaskDatas);
    // Previews are keyed by round and day together: round 1, day 2 is 1002.
    for (const SevenDayPrototype& row : week->Rows)
      EXPECT_TRUE(week->Previews.Contains(row.Round * 1000 + row.Day)) << row.Id;
  }
  Refers(SevenDayDatas, &SevenDayPrototype::Round, SevenDayBoxDatas);
}

}  // namespace
}  // namespace game
