/*
 * Plays the wheels through against a test server: a full turn and a skipped one, used-up slots,
 * chances and the price of refills, and it checks the names and pictures in the table. The fixture
 * opens the dialog only after the wheels have been fetched, so each of its tests starts with a
 * filled wheel 1.
 */
#include "features/wheels/TurntableBookMainDialog.h"
#include "features/wheels/TurntableBookManager.h"
#include "features/wheels/TurntablePrototype.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "turntable.pb.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

constexpr int Fish = 60008;

class WheelsTest : public ServerTest {
 protected:
  WheelsTest() {
    SignIn();
    TurntableStartResponse gifts;
    // Given on the server before Login, so the client starts with 20 and the two turns below take
    // it to 19 and 18.
    PlayerOnServer->Give({ItemType, Fish, 20}, gifts);
    Login();
    GetTurntableInfoCommand.Send();
    Play(1);
    Dialog = DialogManager::PopDialog<TurntableBookMainDialog>();
    Dialog->OnInit();
    Play(1);
  }
  static bool HasPrize() { return DialogManager::FindDialog<RewardDialog>(); }
  static const TurntableInfo& SmallWheel() {
    return *PlayerData::Get().Record<TurntableBookManager>().Find(1);
  }

  engine::Ref<TurntableBookMainDialog> Dialog;
};

TEST_F(WheelsTest, TheWheelTurnsUntilThePlayerSeesThePrizeThatHeHas) {
  Dialog->OnDrawBtnClick();
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().GetItemCount(Fish) == 19; }));
  Play(1);
  // The fish is paid but the light has barely left, as its first step alone takes half a second.
  EXPECT_FALSE(HasPrize());
  EXPECT_TRUE(PlayUntil(&HasPrize, 8));
  // Removed so that the second HasPrize can't find the dialog of the first turn.
  DialogManager::FindDialog<RewardDialog>()->DestroyDialog();

  // A tap ends it.
  Dialog->OnDrawBtnClick();
  ASSERT_TRUE(PlayUntil([] { return PlayerData::Get().GetItemCount(Fish) == 18; }));
  Play(1);
  Dialog->OnStopAnimation();
  EXPECT_TRUE(HasPrize());
}

TEST_F(WheelsTest, ASlotIsUsedUpAndTheWheelCanBeFilledAgain) {
  // A copy, so the counts can be changed without touching the player's record.
  TurntableInfo wheel = SmallWheel();
  EXPECT_EQ(TurntableBookManager::SlotOf(wheel, 3).Left, 2);
  // Entry 2 is slot 3, as entries count from 0; its limit of 2 is now reached.
  wheel.mutable_data(2)->set_count(2);
  EXPECT_TRUE(TurntableBookManager::SlotOf(wheel, 3).IsUsedUp());
  // Slot 2 is endless, so even 50 draws don't use it up.
  wheel.mutable_data(1)->set_count(50);
  EXPECT_FALSE(TurntableBookManager::SlotOf(wheel, 2).IsUsedUp());
  float chances = 0;
  for (int slot = 1; slot <= TurntableBookManager::SlotCount; ++slot)
    chances += TurntableBookManager::ChanceOf(wheel, slot);
  EXPECT_EQ(TurntableBookManager::ChanceOf(wheel, 3), 0);
  EXPECT_NEAR(chances, 1, 0.001);

  // Once for nothing.
  TurntableRefreshRequest request;
  request.set_id(1);
  // What is left after each refill: the second costs 30 and the third 60.
  for (int diamonds : {300, 270, 210}) {
    TurntableInfoRefreshCommand.Send(request);
    Play(1);
    EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), diamonds);
  }
}

TEST_F(ContentTest, Wheels) {
  HasText(TurntablePrototypeDatas, &TurntablePrototype::Name);
  HasPicture(TurntablePrototypeDatas, &TurntablePrototype::BgAnimation);
}

}  // namespace
}  // namespace game
