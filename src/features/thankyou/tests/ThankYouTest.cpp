#include "activity.pb.h"
#include "features/shop/PlayerRecharges.h"
#include "features/thankyou/FirstRechargeDialog.h"
#include "features/thankyou/FirstRechargePrototype.h"
#include "features/thankyou/PlayerFirstRecharge.h"
#include "init.pb.h"
#include "model/PlayerData.h"
#include "testing/ContentTest.h"
#include "testing/MainScreenTest.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

class ThankYouTest : public MainScreenTest {
 protected:
  static const PlayerFirstRecharge& Presents() { return PlayerData::Get().Record<PlayerFirstRecharge>(); }
};

TEST_F(ThankYouTest, WhoeverHasPaidGetsEachPresentOnce) {
  PlayerData::Get().CurMaxChapterID = 2;  // the shop is open
  PlayerOnServer->Kept<Init>().set_curchapterid(2);
  ASSERT_TRUE(FeatureDoor::IsOpen("FirstRecharge"));
  EXPECT_FALSE(FeatureDoor::HasNews("FirstRecharge"));

  constexpr int price = 6;
  PlayerOnServer->Kept<Init>().set_totalrecharge(price);
  PlayerData::Get().Record<PlayerRecharges>().TotalRecharge = price;
  EXPECT_TRUE(FeatureDoor::HasNews("FirstRecharge"));
  FeatureDoor::Enter("FirstRecharge");
  Play(1);
  Server.Misbehave = {.Cut = 1};
  Click(engine::World::FindObject("Receive"));
  ASSERT_TRUE(PlayUntil([] { return !IsConnected(); }));
  Server.Misbehave = {.Repeat = 1};
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<RewardDialog>(); }) && PlayUntil(&HasSettled));
  Server.Misbehave = {};
  EXPECT_EQ(Presents().RewardIds, std::vector{1});
  EXPECT_EQ(PlayerOnServer->Kept<ActivityInfoResponse>().firstrechargerewardid_size(), 1);
  EXPECT_FALSE(Presents().HasPresent());
  EXPECT_EQ(Presents().CurStage(), 1);
}

TEST_F(ContentTest, Presents) {
  HasText(FirstRechargePrototypeDatas, &FirstRechargePrototype::Desc);
  HasText(FirstRechargePrototypeDatas, &FirstRechargePrototype::StageDesc);
}

}  // namespace
}  // namespace game
