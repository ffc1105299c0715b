/*
 * Starts a battle through its ready dialog and then opens the revive dialog over it twice. The
 * first time the offer is taken and the tower gets its full life back. The second time nobody
 * answers, and the dialog has to call its skip handler and close by itself.
 */
#include "battle/screen/BattleReadyDialog.h"
#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "data/GameConfig.h"
#include "engine/ui/Layout.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/revive/ReviveDialog.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"

namespace game {
namespace {

class ReviveTest : public MainScreenTest {};

TEST_F(ReviveTest, ATowerRisesAgainUnlessThePlayerWaitsTooLong) {
  DialogManager::PopDialog<ReviveDialog>();
  EXPECT_FALSE(DialogManager::CurrentDialog()) << "there is no battle";
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit(IdOf(PvPBattles.At(0)));
  Play(1);
  DialogManager::FindDialog<BattleReadyDialog>()->OnPlayBtnClick();
  ASSERT_TRUE(PlayUntil([] { return StageManager::FindBattle() && StageManager::FindBattle()->IsRunning; }));
  Play(1);

  StageManager& stage = *StageManager::Instance();
  // Life is brought down first, so that the full life awaited below has to come from the revival.
  stage.PlayerArmy->TowerUnit()->SetLife(1);
  DialogManager::PopDialog<ReviveDialog>()->OnRevive();
  ASSERT_TRUE(PlayUntil([&] { return stage.PlayerArmy->TowerUnit()->LifeAsPercent() == 1; }));
  EXPECT_EQ(stage.ReviveCostIndex, 1);

  GameConfig::Change().BattleGivePickupRewardsOnLoss = false;
  // Set before the dialog opens, because its pickups are counted right after the pop, with no
  // frame between.
  stage.CurrentBattle->PickupGoldReward = 30;
  bool isSkipped = false;
  DialogManager::PopDialog<ReviveDialog>()->OnSkipRevive = {engine::Nobody,
                                                            [&isSkipped] { isSkipped = true; }};
  EXPECT_EQ(DialogManager::FindDialog<ReviveDialog>()->Pickups->Host()->ChildCount(), 1)
      << "what is at stake";
  ASSERT_TRUE(PlayUntil([&] { return isSkipped; }));
  EXPECT_FALSE(DialogManager::CurrentDialog());
}

}  // namespace
}  // namespace game
