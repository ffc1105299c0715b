/*
 * Plays the main screen as a player would, with taps, keys and time that passes, and checks what
 * can then be seen. An offer registered here comes, goes and has news at the flip of two switches.
 * Where a change isn't announced, the tests play a little over a second, so that the timed Refresh
 * of the buttons and marks can find it.
 */
#include "testing/MainScreenTest.h"
#include "activity.pb.h"
#include "battle/screen/BattleReadyDialog.h"
#include "battle/screen/PausedDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/device/Device.h"
#include "engine/device/services/Analytics.h"
#include "engine/draw/Atlas.h"
#include "engine/draw/Screen.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchRouter.h"
#include "features/campaign/BlockLevelButton.h"
#include "features/campaign/SpeechOnMap.h"
#include "features/chat/GameNoticeManager.h"
#include "features/goodmorning/SignInCommands.h"
#include "features/mainscreen/NotifWidget.h"
#include "features/profile/PlayerInfoDialog.h"
#include "features/profile/PlayerLevelUpDialog.h"
#include "features/tasks/TaskCommands.h"
#include "foundation/TimeUtils.h"
#include "gameNotice.pb.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/GameStateManager.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"
#include "ui/ScreenNews.h"
#include "ui/TipDialog.h"
#include "ui/UnLockBtnItemComponent.h"

namespace game {

namespace {

// They come with their features.
bool isOffered = true, isNew = false;
// The lambdas read the switches at each call, so a test can change the offer at any moment. The
// switches keep their values from one test to the next: a test that depends on one should set it
// first.
const FeatureDoor arena("ARENA", [] {}),
    offer("PushGift", [] {}, {.IsOnOffer = [] { return isOffered; }, .HasNews = [] { return isNew; }});

// Gives the names of the active buttons in the order of the children, each followed by a space, as
// in "SignIn Offer ".
std::string ActivitiesShown() {
  std::string names;
  for (const engine::SceneObject* button :
       engine::World::FindObject("Activities")->Find("Buttons")->Children())
    if (button->IsActive()) names += button->Name() + " ";
  return names;
}

TEST_F(MainScreenTest, IntoABattleAndBack) {
  Click(engine::World::FindObject("BattleButton"));
  ASSERT_TRUE(DialogManager::FindDialog<BattleReadyDialog>());
  Play(0.5);
  Click(DialogManager::FindDialog<BattleReadyDialog>()->Price->Host()->Parent());
  ASSERT_TRUE(PlayUntil([] { return IsIn("battle") && StageManager::FindBattle()->IsRunning; }));
  Play(1);
  // A battle needn't run at speed 1, so its speed is noted to see that the second Escape brings
  // back the same one.
  float speed = engine::Clock::TimeScale();
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), 0);
  PressKey(engine::Key::Escape);
  EXPECT_EQ(engine::Clock::TimeScale(), speed);
  // Pauses once more, so that the battle is left while time stands still. The last check then
  // proves that the main screen doesn't inherit the 0.
  PressKey(engine::Key::Escape);
  DialogManager::FindDialog<PausedDialog>()->BTN_BackToMainScreen();
  Answer(&TipManagerDialog::m_RightBtn);
  ASSERT_TRUE(PlayUntil([] { return IsIn("home_screen"); }));
  EXPECT_EQ(engine::Clock::TimeScale(), 1);
}

TEST_F(MainScreenTest, EachFeatureHasAMarkOfItsOwn) {
  // From the name of a sprite to the type of the button that has it. A new entry starts as "", so
  // any other value means that two buttons share a sprite.
  std::map<std::string, std::string> features;
  engine::SceneObject* hud = engine::World::FindObject("MainScreenTopHud(Clone)");
  // Inactive buttons count, too: a feature that is closed now may stand beside the others later.
  for (auto* button : hud->GetAllInTree<UnLockBtnItemComponent>(engine::Include::Inactive)) {
    const std::string& mark = button->Host()->Find("Icon")->Get<engine::ui::Sprite>()->SpriteName();
    EXPECT_TRUE(engine::Atlas::WithDrawing(mark)) << button->Type;
    std::string& feature = features[mark];
    EXPECT_EQ(feature, "") << button->Type << " has the same mark";
    feature = button->Type;
  }
  // Without this, a HUD in which no buttons are found would pass.
  EXPECT_GT(features.size(), 10);
}

TEST_F(MainScreenTest, NoButtonHidesAStageOnATablet) {
  // At 4:3 the screen has little width for its height. At the place of each stage the router must
  // find the stage itself; a button lying over it would be found instead.
  engine::Screen::SetSize(1024, 768);
  Play(1);
  for (auto* stage : engine::World::FindAll<BlockLevelButton>())
    EXPECT_EQ(engine::ui::TouchRouter::ObjectAt(OnScreen(stage->Host())), stage->Host())
        << stage->Host()->Name();
}

TEST_F(MainScreenTest, ANewLevelIsToldAtOnceAndReportedToTheAttribution) {
  MayDiffer.insert({"level"});
  auto& calls = engine::FakeAttribution::Get().Calls;
  // Forgets the calls made before, so that the count below covers just levels 2 and 3.
  calls.clear();
  DialogManager::PopDialog<PlayerInfoDialog>();
  // The congratulation must be the current dialog right after the level is set, with no frame
  // between, although PlayerInfoDialog is open.
  for (int level : {2, 3}) {
    PlayerData::Get().SetPlayerLevel(level, 0);
    EXPECT_TRUE(dynamic_cast<PlayerLevelUpDialog*>(DialogManager::CurrentDialog()));
    Play(0.2);
  }
  ASSERT_EQ(calls.size(), 1) << "only some levels count";
  EXPECT_NE(calls[0].find("af_level_achieved"), std::string::npos);
  // A RewardDialog, unlike PlayerInfoDialog, holds the congratulation back. It comes within two
  // frames after the rewards are gone.
  auto rewards = DialogManager::PopDialog<RewardDialog>();
  PlayerData::Get().SetPlayerLevel(4, 0);
  Frame();
  EXPECT_EQ(DialogManager::CurrentDialog(), rewards) << "one after the other";
  rewards->DestroyDialog();
  Frames(2);
  auto* congratulation = dynamic_cast<PlayerLevelUpDialog*>(DialogManager::CurrentDialog());
  ASSERT_TRUE(congratulation);
  // Shows the steps from 29 to 30 and from 30 to 31 directly. The comparison counts as 1 or 0: one
  // label must read "30", and none "31".
  for (int level : {30, 31}) {
    congratulation->Show(level - 1, level);
    const auto figures = congratulation->Lines->Host()->GetAllInTree<engine::ui::Label>();
    EXPECT_EQ(std::ranges::count(figures, std::to_string(level), &engine::ui::Label::Text), level == 30)
        << "Cards end at 30.";
  }
}

TEST_F(MainScreenTest, WhatIsLockedSaysSo) {
  auto told = [this](const char* button) -> std::string {
    Click(engine::World::FindObject(button));
    auto* tip = engine::World::Find<TipDialog>();
    return tip ? tip->Text() : "";
  };
  Play(4);  // what has opened says so, too
  EXPECT_EQ(told("Arena"), *engine::Language::FindText("Unlock/Arena"));
  // The helper takes whatever TipDialog it finds, so the tip about the arena needs time to go
  // before the next tap.
  Play(3);
  EXPECT_EQ(told("Guild"), *engine::Language::FindText("Unlock/Guild"));
}

TEST_F(MainScreenTest, WhoExplainsWhatHasOpenedWaitsUntilItIsSeen) {
  int explained = 0;
  // The comparison adds 1 for FeaturesOpened and 0 for other news.
  OnScreenNews() += {Nobody, [&](ScreenNews news) { explained += news == ScreenNews::FeaturesOpened; }};
  SettingUtil::SetUnLockFunctionPlayTween("Squad", 0);
  DialogManager::Instance()->StartRoutine(
      UnLockBtnItemComponent::PlayUnlocks(engine::World::FindObject("MainScreenTopHud(Clone)")));
  Play(1.5);
  // Opened while the unlocks are still playing, this dialog holds the news back: nothing after
  // three more seconds, and one message within a second of Escape.
  DialogManager::PopDialog<PlayerInfoDialog>();
  Play(3);
  EXPECT_EQ(explained, 0);
  PressKey(engine::Key::Escape);
  Play(1);
  EXPECT_EQ(explained, 1);
}

TEST_F(MainScreenTest, WhatComesAndGoesFoldsWhileItHasNothingNew) {
  const std::string all = ActivitiesShown();
  EXPECT_THAT(all, testing::MatchesRegex("SignIn .*Offer .*"));
  engine::SceneObject* arrow = engine::World::FindObject("Activities")->Find("Arrow");
  // SignIn stays because the first button on offer is exempt from folding. Offer goes because
  // isNew is false.
  Click(arrow);
  const std::string folded = ActivitiesShown();
  EXPECT_THAT(folded,
              testing::AllOf(testing::StartsWith("SignIn "), testing::Not(testing::HasSubstr("Offer"))));
  // The fold is kept in the settings, not in the component, and so must survive hiding the HUD.
  GameStateManager::CurrentState()->HideHUD();
  GameStateManager::CurrentState()->UnhideHUD();
  Frame();
  EXPECT_EQ(ActivitiesShown(), folded);
  // News brings a folded button back without a tap on the arrow.
  isNew = true;
  Play(1.1);
  EXPECT_THAT(ActivitiesShown(), testing::HasSubstr("Offer "));
  isNew = false;
  Click(arrow);
  EXPECT_EQ(ActivitiesShown(), all);
}

TEST_F(MainScreenTest, AnOfferIsThereWhileItLastsAndTellsItsNews) {
  auto redPoint = [] {
    return engine::World::FindObject("Activities")
        ->Find("Buttons/Offer/RedPoint")
        ->Get<RedPointNode>()
        ->IsShow();
  };
  EXPECT_FALSE(redPoint());
  isNew = true;
  GetTaskInfoCommand.Fetch();  // any reply will do
  Play(0.5);
  EXPECT_TRUE(redPoint());
  // It ends by the clock: nobody tells.
  isOffered = false;
  Play(1.1);
  EXPECT_THAT(ActivitiesShown(), testing::Not(testing::HasSubstr("Offer")));
  // Once the offer is over, its door answers with a tip.
  FeatureDoor::Enter("PushGift");
  EXPECT_TRUE(engine::World::Find<TipDialog>());
  isOffered = true;
  Play(1.1);
  EXPECT_THAT(ActivitiesShown(), testing::HasSubstr("Offer"));
}

TEST_F(MainScreenTest, OneMarkSpeaksUpAtATimeAndNoneBeforeItsLevel) {
  MayDiffer.insert({"level"});
  // The buttons that show this kind of mark.
  auto marked = [this](int level, engine::Ref<engine::SceneObject> NotifWidget::*kind) {
    // A new level may open a congratulation, so the dialogs are closed before time goes on and the
    // marks refresh.
    PlayerData::Get().SetPlayerLevel(level, 0);
    DialogManager::CloseAll();
    Play(1.1);
    std::string names;
    // A look can be active while its red point is hidden, so a mark counts only if both are on.
    // The pointer to member lets one helper serve all three looks.
    for (auto* mark : engine::World::FindObject("MainScreenTopHud(Clone)")->GetAllInTree<NotifWidget>())
      if (mark->Get<RedPointNode>()->IsShow() && (mark->*kind)->IsActive())
        names += mark->Host()->Parent()->Name() + " ";
    return names;
  };
  constexpr auto loud = &NotifWidget::HardNotif, gift = &NotifWidget::GiftNotif,
                 quiet = &NotifWidget::SoftNotif;
  isNew = false;
  EXPECT_EQ(marked(1, loud) + marked(1, gift) + marked(1, quiet), "");
  EXPECT_EQ(marked(3, loud), "SignIn ");
  // Something is loud at this level, so no parcel may show; Shop keeps its dot meanwhile.
  EXPECT_EQ(marked(4, gift), "");
  EXPECT_THAT(marked(4, quiet), testing::HasSubstr("Shop")) << "it has its turn later";
  // With the first day received on the server and fetched again, SignIn has nothing left to shout
  // about, and the "!" passes to Tasks.
  PlayerOnServer->Kept<SevenDayInfoResponse>().add_receiveday(1);
  GetSignInInfoCommand.Fetch();
  EXPECT_EQ(marked(4, loud), "Tasks ");
  // With nothing that deserves a "!", the parcel gets its turn. Shop carries it at level 4, but
  // not yet at 3.
  engine::World::Find<NotifVoices>()->Loud.clear();
  EXPECT_THAT(marked(3, gift), testing::Not(testing::HasSubstr("Shop")));
  EXPECT_EQ(marked(4, gift), "Shop ");
  EXPECT_EQ(marked(4, loud), "");
}

TEST_F(MainScreenTest, TheFirstVisitOfADayIsGreetedUntilATap) {
  MayDiffer.insert({"level"});
  // Moves the server's clock on by whole days, plays a moment and returns the words of the
  // greeting, or "" if there is none. With 0 it just looks again on the same day.
  auto greeting = [this](int daysLater) -> std::string {
    // In milliseconds: 24 hours of 3,600,000 make 86,400,000.
    constexpr int64_t day = 24 * 3'600'000;
    TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeMS() + daysLater * day);
    Play(1.5);
    if (!SpeechOnMap::IsGreeting()) return "";
    return engine::World::Find<SpeechOnMap>()->Host()->GetInTree<engine::ui::Label>()->Text();
  };
  PlayerData::Get().SetPlayerLevel(3, 0);
  DialogManager::CloseAll();
  Play(1.1);
  ::GameNoticePush notice;
  // Gives the town crier something to call out, so that the test can see him give way to the
  // greeting while the notice itself is kept.
  notice.set_id(1);
  PlayerData::Get().Record<GameNoticeManager>().AddOneNotice(notice);
  Play(1.5);
  const engine::SceneObject* crier = engine::World::FindObject("TownCrier")->Find("Strip");
  EXPECT_TRUE(crier->IsActive());
  EXPECT_EQ(greeting(0), "");
  EXPECT_THAT(greeting(1), testing::HasSubstr("Presents"));
  EXPECT_FALSE(crier->IsActive());
  EXPECT_TRUE(PlayerData::Get().Record<GameNoticeManager>().Newest()) << "it is called out later";
  // The tap ends the greeting, and the same day doesn't bring it back.
  Click(engine::World::FindObject("Shop"));
  EXPECT_EQ(greeting(0), "");
  DialogManager::CloseAll();
  // After a longer absence either of two texts may come.
  EXPECT_THAT(greeting(8), testing::AnyOf(testing::HasSubstr("missed"), testing::HasSubstr("At last")));
  // The comma makes the nine seconds pass before the greeting is looked for.
  EXPECT_EQ((Play(9), greeting(0)), "") << "it goes by itself";
}

TEST_F(MainScreenTest, TheBackKeyAsksBeforeTheGameEnds) {
  PressKey(engine::Key::Escape);
  // Escape alone just asks; the device records "Quit" after the right button has answered.
  EXPECT_THAT(engine::Device::Recorded(), testing::IsEmpty());
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre("Quit"));
}

}  // namespace

}  // namespace game
