#include "features/mainscreen/MainScreenView.h"

#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/PausedDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/device/Device.h"
#include "engine/device/services/Analytics.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Screen.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/mainscreen/OnLineRewardComponent.h"
#include "features/mainscreen/OnLineRewardDialog.h"
#include "features/mainscreen/OnLineRewardPrototype.h"
#include "features/mainscreen/PlayerLevelUpDialog.h"
#include "features/mainscreen/PlayerOnLineReward.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "features/tasks/MainTaskTip.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskPrototype.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "settings/LanguageManager.h"
#include "settings/SettingUtil.h"
#include "story.pb.h"
#include "task.pb.h"
#include "testing/ServerTest.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"
#include "ui/TipManagerDialog.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

namespace {

// They come with their features.
const FeatureDoor presents("SIGN", [] {}), week("WeeklyReward", [] {}), offer("PushGift", [] {}),
    arena("ARENA", [] {});

class MainScreenTest : public ServerTest {
 protected:
  MainScreenTest() {
    LoadSampleTables();
    LoadSampleBundle("extra_screen");
    LoadSampleBundle("extra_corvaletophud");
    LoadSampleBundle("extra_mainstage");
    Login();
    OpenStage(1);  // the first battles can't be paused
    GameStateManager::SwitchToState<MainScreenState>();
    PlayUntil([] { return IsIn("home_screen"); });
    Play(5);  // what is new has been shown
  }
  // Of the first chapter's second half.
  static void OpenStage(int number) {
    Messages<::StoryInfo> stages;
    ::StoryInfo& stage = *stages.Add();
    stage.set_chapterid(1);
    stage.set_areaindex(2);
    stage.set_stageindex(number);
    PlayerData::Get().UpdateLevelInfo(stages);
  }
  static bool IsIn(const std::string& state) {
    return !GameStateManager::Transitioning() && GameStateManager::CurrentState()->GetStateName() == state;
  }
  void Answer(engine::Ref<engine::SceneObject> TipManagerDialog::*button) {
    auto* question = DialogManager::FindDialog<TipManagerDialog>();
    ASSERT_TRUE(question);
    Play(0.5);
    Click(question->*button);
  }
};

TEST_F(MainScreenTest, IntoABattleAndBack) {
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(DialogManager::FindDialog<BattleReadyDialog>());
  Play(0.5);
  Click(DialogManager::FindDialog<BattleReadyDialog>()->Price->Host()->Parent());
  ASSERT_TRUE(PlayUntil([] { return IsIn("battle") && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  float speed = engine::Clock::TimeScale();
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), speed);
  PressKey(engine::Key::Escape);
  DialogManager::FindDialog<PausedDialog>()->BTN_BackToMainScreen();
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(MainScreenTest, EachFeatureHasAMarkOfItsOwn) {
  std::map<std::string, std::string> features;
  engine::SceneObject* hud = engine::World::FindObject("MainScreenTopHud(Clone)");
  for (auto* button : hud->GetAllInTree<UnLockBtnItemComponent>(engine::Include::Inactive)) {
    const std::string& mark = button->Host()->Find("Icon")->Get<engine::ui::Sprite>()->SpriteName();
    EXPECT_TRUE(engine::Atlas::WithDrawing(mark)) << button->Type;
    std::string& feature = features[mark];
    EXPECT_EQ(feature, "") << button->Type << " has the same mark";
    feature = button->Type;
  }
  EXPECT_GT(features.size(), 10);
}

TEST_F(MainScreenTest, AVictoryThatIsAnsweredLateOpensTheNextStage) {
  const auto stages = engine::World::FindAll<BlockLevelButton>();
  auto second = std::ranges::find_if(stages, [](auto* each) { return each->Area == 2 && each->Stage == 2; });
  ASSERT_NE(second, stages.end());
  EXPECT_FALSE((*second)->Now->IsActive());
  OpenStage(2);
  EXPECT_TRUE((*second)->Now->IsActive());
}

TEST_F(MainScreenTest, ANewLevelIsReportedToTheAttribution) {
  auto& calls = engine::FakeAttribution::Get().Calls;
  calls.clear();
  for (int level : {2, 3}) {
    PlayerData::Get().SetPlayerLevel(level, 0);
    DialogManager::PopDialog<PlayerLevelUpDialog>()->Show(level);
    Play(0.2);
  }
  ASSERT_EQ(calls.size(), 1) << "only some levels count";
  EXPECT_NE(calls[0].find("af_level_achieved"), std::string::npos);
}

TEST_F(MainScreenTest, WhatIsLockedOrNotBuiltSaysSo) {
  auto told = [this](const char* button) -> std::string {
    Click(engine::World::FindObject(button));
    auto* tip = engine::World::Find<TipDialog>();
    return tip ? tip->Text() : "";
  };
  EXPECT_EQ(told("Arena"), *engine::Language::FindText("Unlock/Arena"));
  Play(3);
  EXPECT_EQ(told("Guild"), *engine::Language::FindText("UI_ERROR_FEATURE_UNAVAILABLE"));
}

TEST_F(MainScreenTest, WhatComesAndGoesCanBeFolded) {
  auto shown = [] {
    std::string names;
    for (const engine::SceneObject* button :
         engine::World::FindObject("Activities")->Find("Buttons")->Children())
      if (button->IsActive()) names += button->Name() + " ";
    return names;
  };
  EXPECT_EQ(shown(), "SignIn SevenDays Offer ");
  engine::SceneObject* arrow = engine::World::FindObject("Activities")->Find("Arrow");
  Click(arrow);
  EXPECT_EQ(shown(), "SignIn ");
  GameStateManager::CurrentState()->HideHUD();
  GameStateManager::CurrentState()->UnhideHUD();
  EXPECT_EQ(shown(), "SignIn ");
  Click(arrow);
  EXPECT_EQ(shown(), "SignIn SevenDays Offer ");
}

TEST_F(MainScreenTest, ThePortraitLeadsToThePlayerWhoMayTakeANewName) {
  Click(engine::World::FindObject("Portrait"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerInfoDialog>(); }));
  DialogManager::FindDialog<PlayerInfoDialog>()->OnClickChangeNameBtn();
  auto* rename = DialogManager::FindDialog<ChangePlayerNameDialog>();
  rename->NameInput->SetValue("Mara");
  rename->OnClickYes();
  Play(1);
  DialogManager::CloseAll();
  Play(1);
  EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), "Mara");
  EXPECT_EQ(engine::World::FindObject("PlayerName")->Get<engine::ui::Label>()->Text(), "Mara");
}

TEST_F(MainScreenTest, SettingsCountAtOnceAndStay) {
  LanguageManager::Instance()->Init();
  Click(engine::World::FindObject("SettingsButton"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerInfoDialog>(); }));
  Play(1);
  auto choose = [&](const char* list, const char* item) {
    Click(engine::World::FindObject(list));
    Play(0.1);
    Click(engine::World::FindObject(item));
    Play(0.1);
  };
  choose("VisualQualitySelector", "Plain");
  EXPECT_EQ(engine::Screen::QualityLevel(), 0);
  choose("LanguageButton", "Deutsch");
  EXPECT_EQ(engine::Language::Current(), "German");
  // The lists speak it, too, and nothing else has changed.
  choose("VisualQualitySelector", "Gut");
  EXPECT_EQ(engine::Screen::QualityLevel(), 1);
  EXPECT_EQ(engine::Language::Current(), "German");
  choose("PlaySpeedSelector", "Gemütlich");
  EXPECT_EQ(SettingUtil::GetSpeedPreference(), 0);

  Click(engine::World::FindObject("Support"));
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre(testing::StartsWith("OpenAddress")));
}

TEST_F(MainScreenTest, TimeInTheGameIsRewardedOnce) {
  const int64_t gems = PlayerData::Get().GetAmount(PlayerDataKey::Diamond);
  auto* reward = engine::World::FindObject("Online")->Get<OnLineRewardComponent>();
  reward->OnReceiveBtnClick();
  EXPECT_TRUE(DialogManager::FindDialog<OnLineRewardDialog>());
  DialogManager::CloseAll();
  Play(OnLineRewardDatas[1].OnlineTime);
  reward->OnReceiveBtnClick();
  reward->OnReceiveBtnClick();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  Play(2);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), gems + 5);
  EXPECT_EQ(PlayerData::Get().Record<PlayerOnLineReward>().Next()->Id, 2);
}

TEST_F(MainScreenTest, AFinishedTaskBringsItsRewardAndTheNextTask) {
  auto& state = *PlayerOnServer->Kept<GetTaskInfoResponse>().mutable_taskinfo(0);
  state.set_taskvalue(TaskDatas[1].Progress);
  GetTaskInfoCommand.Fetch();
  Play(1);
  engine::World::FindObject("MainTask")->Get<MainTaskTip>()->OnTaskTipsObjClick();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }));
  EXPECT_EQ(state.taskid(), 2);
  EXPECT_TRUE(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(2));
  EXPECT_FALSE(PlayerData::Get().Record<PlayerTasks>().Tasks.Find(1));
}

TEST_F(MainScreenTest, TheBackKeyAsksBeforeTheGameEnds) {
  PressKey(engine::Key::Escape);
  EXPECT_THAT(engine::Device::Recorded(), testing::IsEmpty());
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre("Quit"));
}

}  // namespace

}  // namespace game
