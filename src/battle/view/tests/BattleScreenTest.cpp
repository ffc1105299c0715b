/*
 * Plays a real battle through its screen, by clicking the buttons of the lower bar and reading the
 * result from the player's army. The fixture builds a player, enters the stage, waits until the
 * battle runs and lets the resources grow, so that each test starts with buttons that can be paid
 * for.
 */
#include "battle/actions/EnemyAiInstance.h"
#include "battle/view/BottomHudButton.h"
#include "battle/view/GameStageView.h"
#include "engine/scene/Battle.h"
#include "init.pb.h"
#include "model/DataManager.h"
#include "testing/BattleTest.h"

namespace game {

namespace {

// As the player sees it, with a stage of the story that has all buttons.
struct BattleScreenTest : BattleTest {
  BattleScreenTest() {
    LoadSampleBundle("extra_screen");
    ::Init player;
    player.set_uid(1);
    DataManager::Instance()->BuildNativerPlayer(player);
    Prepare(1);
    // The battle begins to run some frames later, so the loop waits for it. It must be findable
    // right after the switch, since the loop uses it unchecked.
    GameStateManager::SwitchToState<PlayStageState>();
    while (!StageManager::FindBattle()->IsRunning) Frame();
    // Paused before the long wait, so that the enemy's decisions don't go on during it.
    Stage.EnemyAi->Pause();
    RunSeconds(12);  // the pot fills
  }
  BottomHudButton* Button(const std::string& name) {
    return GameStateManager::GetCurrentView()->Host()->Find("LowerPart/" + name)->Get<BottomHudButton>();
  }
  int Count(const std::string& unit) const { return Stage.PlayerArmy->CalcUnitCount(unit); }
};

TEST_F(BattleScreenTest, ACardAnswersTheFingerAtOnce) {
  BottomHudButton* gatewarden = Button("Card1");
  ASSERT_TRUE(gatewarden->IsReady());
  float mana = Stage.PlayerArmy->CurrentResources;
  Click(gatewarden->Host());
  Frame();
  EXPECT_EQ(Count("gatewarden_01"), 1);
  EXPECT_LT(Stage.PlayerArmy->CurrentResources, mana);

  Frame();
  EXPECT_FALSE(gatewarden->IsReady());
  Click(gatewarden->Host());
  Frame();
  EXPECT_EQ(Count("gatewarden_01"), 1) << "it has to wait";
  // The click on the waiting card must leave no move behind either: the two are the switch and the
  // first card.
  EXPECT_EQ(StageManager::FindBattle()->Moves.size(), 2u) << "the first one switches auto-play off";
}

TEST_F(BattleScreenTest, ThePotGrowsOnceItIsPaid) {
  BottomHudButton* pot = Button("Upgrade");
  ASSERT_TRUE(pot->IsReady());
  int most = Stage.PlayerArmy->CurrentResourceCap();
  Click(pot->Host());
  RunSeconds(0.1f);
  EXPECT_GT(Stage.PlayerArmy->CurrentResourceCap(), most);
}

}  // namespace

}  // namespace game
