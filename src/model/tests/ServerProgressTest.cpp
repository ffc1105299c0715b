#include "battle.pb.h"
#include "features/tasks/PlayerTasks.h"
#include "init.pb.h"
#include "model/ChapterData.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"
#include "net/Command.h"
#include "server/Answer.h"
#include "settings/SavedFormation.h"
#include "task.pb.h"
#include "testing/ServerTest.h"

namespace game {

namespace {

// Wins a stage. The next one opens, and there is experience for it.
const Command<StoryInfo, BattleEndResponse> WinCommand("test.win", [](const BattleEndResponse& reply) {
  PlayerData::Get().UpdateLevelInfo(reply.storyinfo());
});
const server::Answer win(WinCommand, [](server::Player& player, const auto& request, auto& reply) {
  auto& stages = *player.Kept<Init>().mutable_story();
  for (StoryInfo& stage : stages) {
    if (stage.stageindex() != request.stageindex()) continue;
    stage.set_iswin(true);
    stage.add_star(1);
    *reply.add_storyinfo() = stage;
  }
  StoryInfo& next = *stages.Add();
  next = request;
  next.set_stageindex(request.stageindex() + 1);
  *reply.add_storyinfo() = next;
  player.Give({PlayerExp, 0, 70}, reply);  // a new level brings diamonds of its own
  player.Give({::ResourceType, server::Diamonds, 3}, reply);
  player.Kept<GetTaskInfoResponse>().mutable_taskinfo(0)->set_taskvalue(1);
});

class ServerProgressTest : public ServerTest {
 protected:
  void Win(int stage) {
    StoryInfo request;
    request.set_chapterid(1);
    request.set_areaindex(1);
    request.set_stageindex(stage);
    WinCommand.Send(request);
  }
  // "level 2: 10, stage 2, 1 star, task: 1 of 5"
  static std::string Progress() {
    PlayerData& player = PlayerData::Get();
    std::ostringstream text;
    text << "level " << player.PlayerLevel() << ": " << player.PlayerExp() << ", stage "
         << player.PlayerFarestBattleID().StageId << ", stars: " << player.TotalStar();
    if (auto task = player.Record<PlayerTasks>().Tasks.Find(1)) text << ", task: " << task->TaskValue;
    return text.str();
  }
};

TEST_F(ServerProgressTest, IsTheSameAfterALostConnection) {
  Login();
  ASSERT_TRUE(PlayUntil([] { return Progress() == "level 1: 0, stage 1, stars: 0, task: 0"; })) << Progress();

  PlayerData& player = PlayerData::Get();
  player.OnUpdateTaskCount({ETaskType::BattleStory});
  Win(1);
  EXPECT_TRUE(PlayUntil([] { return Progress() == "level 2: 10, stage 2, stars: 1, task: 1"; }))
      << Progress();
  EXPECT_EQ(player.GetAmount(PlayerDataKey::Diamond), PlayerOnServer->Kept<Init>().resource(1).count());
  // On a bad line the news of it may be lost.
  if (player.LastUpLevelReward || Server.Line == server::BadLine::None) {
    ASSERT_TRUE(player.LastUpLevelReward);
    EXPECT_EQ(player.LastUpLevelReward->reward_size(), 2);  // stamina and a present
  }
  EXPECT_EQ(player.PlayerOldLevel, 1);  // nobody has congratulated yet

  // What happens meanwhile comes with the next login.
  Server.Misbehave.Drop = 1;
  Win(2);
  ASSERT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().story_size() == 3; }));
  Server.Misbehave.Drop = 0;
  Server.Disconnect();
  EXPECT_TRUE(PlayUntil([] { return Progress() == "level 2: 80, stage 3, stars: 2, task: 1"; }))
      << Progress();
  Play(10);
  EXPECT_EQ(Progress(), "level 2: 80, stage 3, stars: 2, task: 1");
}

TEST_F(ServerProgressTest, ADefenceIsSavedOnTheServer) {
  MayDiffer.insert({"the arena's defence"});  // on a bad line, until the arena is open
  Login();
  PlayerData& player = PlayerData::Get();
  player.LoadArenaDefFormation({1, 2, 3});
  player.SaveFormation(FormationType::ArenaFormation);
  EXPECT_TRUE(PlayUntil([&] { return PlayerOnServer->Kept<Init>().arenadefensivehero_size() == 3; }));

  // The others stay on this device.
  SavedFormation(EPlayerSettingKey::BossBattle).Save(1, 0, {4});
  player.OnLoadModeFormation(EPlayerSettingKey::BossBattle);
  EXPECT_EQ(player.ModeFormation(BattleId{BattleType::Boss})->HeroIDS, (std::vector<int64_t>{1, 4}));
}

}  // namespace

}  // namespace game
