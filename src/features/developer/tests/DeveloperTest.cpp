/*
 * Tests the developer tools from outside: who may open the console and the cheats window, how
 * simulated battles are watched, and whether cheats are repeated by a recording. The tests of
 * DeveloperTest run on the main screen and mostly use keys, buttons and dialogs; the last test
 * drives a stage directly. Input needs time to take effect, so Play, PlayUntil or Run stands
 * between most actions and their checks.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/report/BattleRecording.h"
#include "battle/sim/driver/BattleCheat.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/io/Files.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "features/developer/BattleSimulationManager.h"
#include "features/developer/CheatConsole.h"
#include "features/developer/CheatsDialog.h"
#include "features/developer/Simulation.h"
#include "model/PlayerData.h"
#include "model/ResourceData.h"
#include "platform/TessilSDKDefinition.h"
#include "settings/CheatsData.h"
#include "testing/BattleTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

class DeveloperTest : public MainScreenTest {
 protected:
  static int64_t Diamonds() { return PlayerData::Get().Resource(PlayerDataKey::Diamond).Count; }
  void BeDeveloper() { engine::Device::Known().IsDeveloperBuild = true; }
  // The console must be open already. The label has to match the whole text of a button; if none
  // does, the test fails with the label as its message.
  void PressCheat(const std::string& label) {
    for (auto* button : DialogManager::FindDialog<CheatConsole>()->Host()->GetAllInTree<engine::ui::Button>())
      if (button->Text && button->Text->Text() == label) return Click(button->Host());
    FAIL() << label;
  }
};

TEST_F(DeveloperTest, NobodyElseCheats) {
  PressKey(engine::Key('`'));
  Play(0.1);
  EXPECT_EQ(DialogManager::CurrentDialog(), nullptr);
  // BeDeveloper was not called, so asking for the window directly brings up as little as the key
  // did.
  DialogManager::PopDialog<CheatsDialog>();
  // Setting the flag has no effect either: IsOn still says no.
  CheatsData::Set(CheatFlag::IgnoreCosts, true);
  Play(0.1);
  EXPECT_EQ(DialogManager::CurrentDialog(), nullptr);
  EXPECT_FALSE(CheatsData::IsOn(CheatFlag::IgnoreCosts));
}

TEST_F(DeveloperTest, TheConsoleAsksTheServer) {
  BeDeveloper();
  // Set before the button is pressed, so that the request reaches the server of the test.
  TessilSDKDefinition::Settings().Host = Server.PublisherAddress();
  const int64_t before = Diamonds();
  PressKey(engine::Key('`'));
  Play(0.5);
  PressCheat("增加钻石20W---商店购买即可刷新: 200000 diamonds");
  // The diamonds come with the server's answer, so this waits for them.
  EXPECT_TRUE(PlayUntil([&] { return Diamonds() == before + 200'000; }));
  // The same key closes the console again.
  PressKey(engine::Key('`'));
  Play(0.5);
  EXPECT_FALSE(DialogManager::FindDialog<CheatConsole>());
}

TEST_F(DeveloperTest, TheBattlesOfTheSimulatorCanBeWatched) {
  const std::string folder = engine::Files::PersistentFolder() + "/simulator";
  engine::Files::Write(folder + "/SimulationSettings.json", R"({"SpeedSetting": 2})");
  engine::Files::Write(folder + "/Simulations/1.json", R"({"Players": []})");
  engine::Files::Write(folder + "/Simulations/2.json",
                       R"({"StageId": "low-crossing", "ReplayTimes": 2, "Players": [
    {"AiId": "steady", "Army": {"id": "keep", "tower": "lanternkeep_01", "unit01": "slinger_01"}},
    {"AiId": "timid", "Army": {"id": "moss", "tower": "mossjaw_01", "unit01": "mudrunner_01"}}]})");
  // 1.json is not an empty object, so ReadFolder keeps it, and ReadBatch throws because it has no
  // two players. Start 2 skips both files and leaves no batch at all. Start 1 below leaves only
  // 2.json, which can be played; this relies on 1.json being listed first.
  EXPECT_THROW(Simulation::Read(folder), engine::ArgumentError);
  EXPECT_THROW(Simulation::Read(folder, 2), engine::ArgumentError) << "there are two";
  DialogManager::Instance()->StartRoutine(BattleSimulationManager::Watch(Simulation::Read(folder, 1)));
  const StageManager& stage = *StageManager::Instance();
  // Two players make one pairing, and ReplayTimes 2 plays it twice. The seed is the number of the
  // round, so each round differs but can be repeated.
  for (uint64_t round : {1, 2}) {
    ASSERT_TRUE(PlayUntil([&] { return stage.FindBattle() && stage.FindBattle()->IsRunning; }));
    EXPECT_EQ(stage.Seed, round);
    Play(1);
    EXPECT_TRUE(stage.PlayerAi->Enable() && stage.EnemyAi->Enable());
    // The SpeedSetting of the folder has arrived as the TimeScale of the simulation.
    EXPECT_EQ(engine::Clock::TimeScale(), 2);
    // Ends the round early, so that the next one can begin.
    StageManager::Instance()->KillTower(stage.EnemyArmy.Get());
    ASSERT_TRUE(PlayUntil([&] { return !stage.FindBattle(); }));
  }
  EXPECT_TRUE(PlayUntil([] { return std::ranges::count(engine::Device::Recorded(), "Quit") > 0; }));
}

TEST_F(DeveloperTest, WhatIsSwitchedOnCountsOnceTheWindowIsClosed) {
  BeDeveloper();
  auto dialog = DialogManager::PopDialog<CheatsDialog>();
  Play(0.5);
  dialog->Flags->Host()->Child(0)->Get<engine::ui::Toggle>()->Click();
  // The click alone changes nothing; CloseDialog below writes the flag.
  EXPECT_FALSE(CheatsData::IsOn(CheatFlag::IgnoreCosts));
  dialog->CloseDialog();
  EXPECT_TRUE(CheatsData::IsOn(CheatFlag::IgnoreCosts));
}

using BattleCheatTest = BattleTest;

TEST_F(BattleCheatTest, CheatsHappenAgainInTheRecording) {
  PrepareCards();
  Stage.BuildField();
  Stage.StartGame();
  Stage.Play(PlayerMoveKind::AutoPlayOn);
  using enum BattleCheat;
  // KillEnemyTower is left out here because it wins the battle, and the others need one that still
  // runs. Running on after each cheat puts them at different moments of the recording.
  for (BattleCheat cheat : {HoldTowers, FillMana, CallEnemyHero, FireEnemyTower, KillOwn, Freeze, Charm,
                            Repulse, KillEnemies, KillAll, ReadyTower, StopEnemy, StopScript}) {
    Stage.Cheat(cheat);
    Run(5);
  }
  EXPECT_TRUE(StageManager::FindBattle()->IsRunning);
  Stage.Cheat(KillEnemyTower);
  Run(10);
  EXPECT_TRUE(StageManager::FindBattle()->Win);
  // Written before Cleanup and read back from the text alone. The replay records itself again, so
  // equal texts show that the cheats were repeated too.
  const std::string recording = BattleRecording::Take().Write();
  Stage.Cleanup();
  BattleRecording::Read(recording).Play();
  EXPECT_EQ(BattleRecording::Take().Write(), recording);
}

}  // namespace

}  // namespace game
