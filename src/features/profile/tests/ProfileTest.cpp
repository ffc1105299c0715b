#include "battle/screen/BattleReadyDialog.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextInput.h"
#include "features/profile/ChangePlayerIconDialog.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/LanguageSettingDialog.h"
#include "features/profile/OtherPlayerInfoDialog.h"
#include "features/profile/PlayerInfoDialog.h"
#include "features/profile/PlayerSettingsUI.h"
#include "init.pb.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "settings/LanguageManager.h"
#include "settings/SavedFormation.h"
#include "settings/SettingUtil.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/PlayerIconCell.h"

namespace game {
namespace {

class ProfileTest : public MainScreenTest {};

TEST_F(ProfileTest, ThePlayerTakesAnotherNameOnceTheServerAgrees) {
  engine::Ref<ChangePlayerNameDialog> dialog = DialogManager::PopDialog<ChangePlayerNameDialog>();
  dialog->SetData();
  Play(1);
  dialog->NameInput->SetValue("");
  Click(dialog->NameInput->Host());
  Type("Ada");

  constexpr int levelTooLow = 27;
  Server.Misbehave = {.Refuse = 1, .Only = "player.modifyName", .Code = levelTooLow};
  const engine::SceneObject* yes = dialog->Host()->Find("Board/Yes");
  Click(yes);
  EXPECT_TRUE(PlayUntil(&HasSettled));
  EXPECT_TRUE(dialog->IsShowing());
  EXPECT_NE(PlayerData::Get().Nickname(), "Ada");

  Server.Misbehave = {};
  Click(yes);
  EXPECT_TRUE(PlayUntil([&] { return !dialog || !dialog->IsShowing(); }));
  EXPECT_EQ(PlayerData::Get().Nickname(), "Ada");
  EXPECT_EQ(PlayerOnServer->Kept<Init>().name(), "Ada");
}

TEST_F(ProfileTest, ThePortraitLeadsToThePlayerWhoMayTakeANewName) {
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

TEST_F(ProfileTest, ThePlayerChoosesAFaceAndAFrameThatHeHas) {
  Init& state = PlayerOnServer->Kept<Init>();
  const int frame = state.avatarframeid();
  DialogManager::PopDialog<PlayerInfoDialog>()->OnClickIcon();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<ChangePlayerIconDialog>(); }));
  Play(1);
  auto choose = [this](int place) {
    Click(DialogManager::FindDialog<ChangePlayerIconDialog>()->Items->Host()->Child(place));
  };
  choose(3);
  choose(6);  // comes with a card of level 10
  DialogManager::FindDialog<ChangePlayerIconDialog>()->OnClickYesBtn();
  EXPECT_TRUE(PlayUntil([&] { return PlayerData::Get().PlayerIcon == 4; }));
  EXPECT_EQ(state.icon(), 4);
  EXPECT_EQ(state.avatarframeid(), frame);
  Play(1);
  EXPECT_FALSE(DialogManager::FindDialog<ChangePlayerIconDialog>()->IsShowing());
}

TEST_F(ProfileTest, ATapOnSomebodysPortraitShowsWhoHeIs) {
  auto* cell = FromTemplate(R"({"Panel": {}, "children": [{"template": "UI/PlayerIconCell"}]})")
                   ->GetInTree<PlayerIconCell>();
  constexpr int64_t scarecrow = 10001;
  cell->SetData(1, 1, scarecrow);
  cell->OnClick();
  cell->SetData(1, 1, server::Player::UidOf(103));
  cell->OnClick();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<OtherPlayerInfoDialog>(); }));
  auto* book = DialogManager::FindDialog<OtherPlayerInfoDialog>();
  EXPECT_EQ(book->PlayerName->Text(), "Fenja Lamp");
  EXPECT_EQ(book->Squad->ChildCount(), 6);
  book->OnDuel();
  EXPECT_TRUE(PlayUntil([] { return DialogManager::FindDialog<BattleReadyDialog>(); }));
}

TEST_F(ProfileTest, SettingsCountAtOnceAndStay) {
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

TEST_F(ProfileTest, TheDeviceForgetsSquadsButNoCards) {
  const SavedFormation squad(EPlayerSettingKey::RougeLikeBattle);
  const int64_t card = PlayerData::Get().GetPlayerHerosByConfigID("oda_01").at(0)->Uuid;
  squad.Save(0, card, {});
  PlayerData::Get().OnLoadModeFormation(EPlayerSettingKey::RougeLikeBattle);
  DialogManager::PopDialog<PlayerSettingsUI>()->OnForgetSquads();
  Answer(&TipManagerDialog::m_RightBtn);
  EXPECT_TRUE(squad.Cards().empty());
  EXPECT_EQ(PlayerData::Get().ModeFormation(EPlayerSettingKey::RougeLikeBattle)->Hero(), nullptr);
  EXPECT_TRUE(PlayerData::Get().GetPlayerHero(card));
}

TEST_F(ProfileTest, AnotherLanguageCountsWhenThePlayerGoesOn) {
  LanguageManager::Instance()->Init();
  auto open = [this] {
    auto dialog = DialogManager::PopDialog<LanguageSettingDialog>();
    Play(1);
    Click(dialog->optionsGrid->Host()->Child(1));
    return dialog;
  };
  open()->CloseDialog();
  EXPECT_EQ(engine::Language::Current(), "English");
  open()->OnContinueButtonPress();
  EXPECT_EQ(engine::Language::Current(), "German");
}

}  // namespace
}  // namespace game
