#include "battleToken.pb.h"
#include "engine/ui/Label.h"
#include "features/passes/LevelRewardDialog.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/tasks/TaskCommands.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"
#include "ui/RewardTrack.h"
#include "ui/TipManagerDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {
namespace {

class LevelPassTest : public ServerTest {
 protected:
  LevelPassTest() {
    LoadSampleTables();
    SignIn();
    PlayerOnServer->Kept<Init>().set_playerlevel(8);
    Login();
    Open();
  }
  void Open() {
    DialogManager::CloseAll();
    Dialog = DialogManager::PopDialog<LevelRewardDialog>();
    Dialog->Init();
    Play(1);
  }
  static const PlayerLevelPass& Pass() { return PlayerData::Get().Record<PlayerLevelPass>(); }
  static int64_t Diamonds() { return PlayerData::Get().GetAmount(PlayerDataKey::Diamond); }
  void Claim() {
    Play(3);
    Dialog->Track->Claim();
    ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
    DialogManager::FindDialog<RewardDialog>()->CloseDialog();
    Play(1);
  }

  engine::Ref<LevelRewardDialog> Dialog;
};

TEST_F(LevelPassTest, LevelsPayWhoHasBegunAndTheSecondRowComesLater) {
  constexpr int goldenKey = 4002;
  const int64_t before = Diamonds();
  EXPECT_FALSE(Pass().IsHasRewardCanGet());
  Dialog->OnBegin();
  Play(1);
  EXPECT_FALSE(Pass().IsDiamond) << "He is asked first.";
  DialogManager::FindDialog<TipManagerDialog>()->OnSure();
  ASSERT_TRUE(PlayUntil([] { return Pass().IsDiamond; }));
  EXPECT_EQ(Diamonds(), before - 300);
  Claim();
  EXPECT_EQ(Diamonds(), before - 300 + 2 * 60);
  EXPECT_FALSE(Pass().IsHasRewardCanGet()) << "level 10 is ahead";

  // What was taken already is not paid again.
  PlayerOnServer->Orders["second row"] = PlayerLevelPass::Product;
  PlayerOnServer->Deliver("second row");
  GetTaskInfoCommand.Fetch();  // it comes after any reply
  ASSERT_TRUE(PlayUntil([] { return Pass().IsRecharge; }));
  PlayUntil(&HasSettled);
  ComeAgain();
  EXPECT_TRUE(Pass().IsRecharge) << "for good";
  EXPECT_TRUE(Pass().IsHasRewardCanGet());
  Open();
  Claim();
  EXPECT_EQ(Diamonds(), before - 300 + 2 * 60);
  EXPECT_EQ(PlayerData::Get().GetItemCount(goldenKey), 1);
}

TEST_F(LevelPassTest, WhoHasTheSecondRowAndTheLevelHearsThatHeHasToBegin) {
  PlayerOnServer->Kept<Init>().mutable_levelbattletokeninfo()->set_isrecharge(true);
  ComeAgain();
  Open();
  auto condition = [this](int step) {
    const engine::SceneObject* row = Dialog->Track->Grid->Host()->Child(step);
    return row->Find("Prizes/Second/State/Condition")->Get<engine::ui::Label>()->Text();
  };
  EXPECT_EQ(condition(0), "Once you begin");
  EXPECT_EQ(condition(2), "At level 10");
}

}  // namespace
}  // namespace game
