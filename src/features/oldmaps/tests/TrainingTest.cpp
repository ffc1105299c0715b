/*
 * Drives the squad training screen through clicks and checks a bench from sending a squad out to
 * collecting its cards. The fixture enters the screen for each test; Press and SendSquad then work
 * by slot index, and most outcomes are read from the TrainTracking record, not from the screen.
 * The tests move server time and play time by hand, so a wait of ten minutes needs no real one.
 * Copies made through JSON show that the state survives saving.
 */
#include "data/GameConfig.h"
#include "engine/device/services/LocalNotifications.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/oldmaps/SquadTrainingView.h"
#include "features/oldmaps/TrainTracking.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {
namespace {

class TrainingTest : public MainScreenTest {
 protected:
  TrainingTest() {
    GameStateManager::SwitchToState<SquadTrainingState>();
    PlayUntil([] { return IsIn("train_squad"); });
    Play(1);
  }
  static TrainTracking& Tracking() { return PlayerData::Get().Record<TrainTracking>(); }
  static TrainingState StateOf(int slot) { return Tracking().Slots[static_cast<size_t>(slot)].State; }
  // A unit the inventory doesn't find counts as zero cards, so a test can compare numbers without
  // a null check.
  static int CardsOf(const std::string& unit) {
    auto card = PlayerData::Get().Record<UnitInventory>().FindUnit(unit);
    return card ? card->CardCount : 0;
  }

  // The slot index is also the child index in the grid. The view is fetched anew for each press,
  // and the cast to a reference throws if another screen is current.
  void Press(int slot, const char* button) {
    auto& view = dynamic_cast<SquadTrainingView&>(*GameStateManager::GetCurrentView());
    Click(view.SlotGrid->Host()->Child(slot)->Find(button));
    Play(1);
  }
  // A missing dialog ends this helper but not the test that called it, which runs on to its own
  // expectations.
  void SendSquad(int slot) {
    Press(slot, "Button");
    auto* chooser = DialogManager::FindDialog<SquadChooserDialog>();
    ASSERT_TRUE(chooser);
    chooser->ChooseSquad();
    Play(1);
  }
};

TEST_F(TrainingTest, ASquadComesBackWithCardsOfEverybody) {
  SendSquad(0);
  EXPECT_EQ(StateOf(0), TrainingState::Training);
  Press(0, "SkipButton");  // the first one
  EXPECT_EQ(StateOf(0), TrainingState::Complete);
  // Copied before the cards are collected, so that the loop below doesn't depend on what
  // collecting does to the slot.
  const std::vector<std::string> units = Tracking().Slots[0].TrainingUnits;
  ASSERT_FALSE(units.empty());
  Press(0, "Button");
  for (const std::string& unit : units) EXPECT_EQ(CardsOf(unit), 5) << unit;
  EXPECT_FALSE(Tracking().HasNews()) << "he knows that the bench is free";
  // Written and read back before the clock moves, so the news must follow from the saved state and
  // the new time.
  TrainTracking tomorrow = TrainTracking::FromJson(Tracking().ToJson());
  TimeUtils::SetServerTimeMS(TimeUtils::GetServerTimeStamp(1, true));
  EXPECT_TRUE(tomorrow.HasNews());

  SendSquad(0);
  // The first skip completed the training; this second one leaves the slot in Training.
  Tracking().SkipTraining(Tracking().Slots[0]);
  EXPECT_EQ(StateOf(0), TrainingState::Training) << "now he has to wait";
  const TrainTracking read = TrainTracking::FromJson(Tracking().ToJson());
  EXPECT_EQ(read.Slots[0].TrainEnd, Tracking().Slots[0].TrainEnd) << "wherever he waits";
  GameConfig::Change().Notifications.SafeHourMorning = -1;
  engine::FrameLoop::Pause(true);
  // Ten minutes and five make 900 seconds; a little has passed since the squad left, so the text
  // must start with 89, as 890 to 899 do.
  EXPECT_THAT(engine::FakeLocalNotifications::Get().Calls,
              testing::Contains(testing::StartsWith("Schedule(89")))
      << "ten minutes, and five to get ready";
  engine::FrameLoop::Pause(false);
  // One second more than the ten minutes of training.
  Play(601);
  EXPECT_EQ(StateOf(0), TrainingState::Complete);
}

TEST_F(TrainingTest, NobodyTrainsOnTwoBenches) {
  Tracking().Slots[1].SeenUnlock = true;
  SendSquad(0);
  SendSquad(1);
  EXPECT_EQ(StateOf(1), TrainingState::Available);
  // The refused squad leaves the chooser open, with a dash for the time and the reason below it.
  auto* chooser = DialogManager::FindDialog<SquadChooserDialog>();
  EXPECT_EQ(chooser->TimeRequiredLabel->Text(), "–");
  EXPECT_EQ(chooser->DisclaimerLabel->Get<engine::ui::Label>()->Text(),
            engine::Language::Text("OldMaps/AllTrain"));
}

}  // namespace
}  // namespace game
