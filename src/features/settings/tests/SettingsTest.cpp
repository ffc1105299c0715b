/*
 * Plays through the settings as a player would and checks what they leave behind on the screen,
 * the device and the server. Some tests click objects by name, others open a dialog directly and
 * call its methods. Actions that would leave the game, such as opening an address, are read from
 * the device's record.
 */
#include "data/GameConfig.h"
#include "engine/device/Device.h"
#include "engine/draw/Screen.h"
#include "engine/text/Language.h"
#include "engine/ui/Layout.h"
#include "features/profile/PlayerInfoDialog.h"
#include "features/settings/LanguageSettingDialog.h"
#include "features/settings/PlayerSettingsUI.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "settings/LanguageManager.h"
#include "settings/SavedFormation.h"
#include "settings/SettingUtil.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {
namespace {

class SettingsTest : public MainScreenTest {};

TEST_F(SettingsTest, SettingsCountAtOnceAndStay) {
  MayDiffer.insert({"name"});
  LanguageManager::Instance()->Init();
  Click(engine::World::FindObject("SettingsButton"));
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PlayerInfoDialog>(); }));
  Play(1);
  // Opens a list and picks an item by the name of its object. The short plays in between let the
  // list appear before the item is looked up, and let the choice take effect before the checks.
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
  // The server learns of the language later than the screen does, hence the wait instead of a
  // plain check.
  EXPECT_TRUE(PlayUntil([&] { return PlayerOnServer->Language == 2; })) << "it writes to him, too";
  ASSERT_TRUE(PlayUntil(&HasSettled));
  // The lists speak it, too, and nothing else has changed.
  choose("VisualQualitySelector", "Gut");
  // The items are now looked up by their German names, so this also fails if the open dialog kept
  // its English lists.
  EXPECT_EQ(engine::Screen::QualityLevel(), 1);
  EXPECT_EQ(engine::Language::Current(), "German");
  choose("PlaySpeedSelector", "Gemütlich");
  EXPECT_EQ(SettingUtil::GetSpeedPreference(), 0);

  Click(engine::World::FindObject("Support"));
  Play(1);
  Click(engine::World::FindObject("Forum"));
  // ElementsAre with a single matcher wants exactly one record, so the click on Support must not
  // open an address by itself.
  EXPECT_THAT(engine::Device::Recorded(), testing::ElementsAre(testing::StartsWith("OpenAddress")));
}

TEST_F(SettingsTest, TheDeviceForgetsSquadsButNoCards) {
  using enum EPlayerSettingKey;
  // The forgotten squads cover a mode without groups, the last group of the race battles and the
  // arena, which is treated apart. The kept ones belong to kinds that ForgetSquads does not name.
  const SavedFormation forgotten[] = {SavedFormation(RougeLikeBattle), SavedFormation(RaceBattle, 4),
                                      SavedFormation(ArenaPvpBattle)},
                       kept[] = {SavedFormation(DailyBattle, 2), SavedFormation(FunnyBattle, 3),
                                 SavedFormation(OtherRougeLikeBattle, 2)};
  PlayerData& player = PlayerData::Get();
  const int64_t card = player.GetPlayerHerosByConfigID("oda_01").at(0)->Uuid;
  for (const auto& squads : {std::span(forgotten), std::span(kept)})
    for (const SavedFormation& squad : squads) {
      // Each squad is saved and then loaded into the player's data, so that both copies hold the
      // card before anything is forgotten.
      squad.Save(0, card, {});
      player.OnLoadModeFormation(squad.Kind(), squad.Group());
    }
  DialogManager::PopDialog<PlayerSettingsUI>()->OnForgetSquads();
  Answer(&TipManagerDialog::m_RightBtn);
  for (const SavedFormation& squad : forgotten)
    EXPECT_TRUE(squad.Cards().empty()) << engine::NameOf(squad.Kind());
  for (const SavedFormation& squad : kept)
    EXPECT_EQ(squad.Cards(), std::vector{card}) << engine::NameOf(squad.Kind());
  EXPECT_FALSE(player.ModeFormation(RougeLikeBattle)->Hero());
  // The arena's saved squad is gone like the others, but its copy in memory was not loaded again
  // and so still has its hero.
  EXPECT_TRUE(player.ModeFormation(ArenaPvpBattle)->Hero()) << "until the next start";
  EXPECT_TRUE(player.GetPlayerHero(card));
}

TEST_F(SettingsTest, ALetterToTheSupportSaysWhoWrites) {
  GameConfig::Change().SupportEmail = "support@example.org";
  auto dialog = DialogManager::PopDialog<PlayerSettingsUI>();
  Play(1);
  Click(engine::World::FindObject("Mail"));
  // The address is percent-encoded: %3A is the colon and each %0A a line break. For account 42 it
  // has to end in "User%3A42%0A%0A".
  const std::string who = "User%3A" + std::to_string(PlayerData::Get().Aid());
  EXPECT_THAT(engine::Device::Recorded(),
              testing::ElementsAre(testing::AllOf(
                  testing::StartsWith("OpenAddress mailto:support@example.org?subject=A%20Letter"),
                  testing::EndsWith(who + "%0A%0A"))));
}

TEST_F(SettingsTest, AnotherLanguageCountsWhenThePlayerGoesOn) {
  MayDiffer.insert({"name"});
  LanguageManager::Instance()->Init();
  // Opens the dialog anew and clicks the second option, German, without confirming it. Each caller
  // then decides how the dialog ends.
  auto open = [this] {
    auto dialog = DialogManager::PopDialog<LanguageSettingDialog>();
    Play(1);
    Click(dialog->optionsGrid->Host()->Child(1));
    return dialog;
  };
  // Closing comes first, while the language is still English; after the continue button this check
  // could no longer tell a dropped choice from an accepted one.
  open()->CloseDialog();
  EXPECT_EQ(engine::Language::Current(), "English");
  open()->OnContinueButtonPress();
  EXPECT_EQ(engine::Language::Current(), "German");
}

}  // namespace
}  // namespace game
