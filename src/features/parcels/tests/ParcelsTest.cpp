/*
 * Tests push gifts together with a test server: which conditions hold, which doors open, and how
 * parcels for diamonds, for money and for nothing are shown and settled. The fixture logs in and
 * writes known counts into the player's records, which the condition tests compare with their
 * parameters. The later tests pop gifts by id, some of them from rows they add to the table
 * themselves. They then click, move the clock or let the server push a message, and look at the
 * doors, the settings and what the server kept.
 */
#include "boss.pb.h"
#include "camp.pb.h"
#include "dailyStory.pb.h"
#include "engine/core/Clock.h"
#include "engine/io/Preferences.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/parcels/PushGiftConditionPrototype.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/parcels/PushGiftPackageDialog.h"
#include "features/parcels/PushGiftPrototype.h"
#include "features/passes/PlayerWarToken.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/stairs/PlayerTower.h"
#include "features/todaystrouble/PlayerDailyStories.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "mail.pb.h"
#include "model/PlayerData.h"
#include "recharge.pb.h"
#include "server/Mail.h"
#include "settings/SettingUtil.h"
#include "testing/ServerTest.h"
#include "tower.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {
namespace {

using enum EPushContidtionType;

class ParcelsTest : public ServerTest {
 protected:
  // The player has won the third tower floor after four defeats, and so on.
  ParcelsTest() {
    Login();
    PlayerData& player = PlayerData::Get();
    ::GetDailyStoryInfoResponse today;
    ::DailyStoryInfo& chapter = *today.add_dailystoryinfo();
    chapter.set_chapterid(2);
    // Victories and defeats differ here and for the boss, so a check that mixed them up would be
    // noticed.
    chapter.set_wincount(1);
    chapter.set_failcount(3);
    player.Record<PlayerDailyStories>().DailyActivityData =
        std::make_shared<::GetDailyStoryInfoResponse>(today);
    ::BossInfoResponse boss;
    boss.set_level(5);
    boss.set_wincount(4);
    boss.set_failcount(2);
    player.Record<PlayerBoss>().BossActivityData = std::make_shared<::BossInfoResponse>(boss);
    ::TowerInfoResponse tower;
    // The record already stands at floor 4, while the battle in the tests is the one on floor 3.
    tower.set_level(4);
    tower.set_failcount(4);
    player.Record<PlayerTower>().TowerActivityData = std::make_shared<::TowerInfoResponse>(tower);
    Messages<::CampInfo> camps;
    ::CampInfo& camp = *camps.Add();
    camp.set_campid(1);
    camp.set_camplevel(6);
    camp.set_failcount(3);
    player.Record<PlayerCamps>().UpdateCampInfo(camps);
    player.Record<PlayerWarToken>().CurLevel = 5;
  }

  // Builds the condition in code, without a table row, and asks it with a BattleEnd trigger.
  // Conditions that don't look at the battle get an empty one.
  static bool Holds(EPushContidtionType type, std::vector<int> params, const BattleId& battle) {
    PushGiftConditionPrototype condition;
    condition.ConditionType = type;
    condition.Params = std::move(params);
    return condition.Holds({PushGiftTrigger::BattleEnd, battle});
  }
};

TEST_F(ParcelsTest, AParcelKnowsHowABattleWent) {
  // The production code compares with 1 alone, so 2 stands here for whatever else the table may
  // hold.
  constexpr int victories = 1, defeats = 2, byFloor = 1, byDefeats = 2;
  const BattleId daily{BattleType::DailyStory, 2}, boss{BattleType::Boss, 5}, tower{BattleType::Tower, 3},
      camp{BattleType::CampChallenge, 1, 6};
  // Each wrong list differs from the right one in a single number, which shows that this number
  // matters. For the camp, three defeats satisfy 2 but not 4, since that count is a lower bound.
  const struct {
    EPushContidtionType Type;
    std::vector<int> Right, Wrong;
    BattleId Battle;
  } conditions[] = {{DAILY_STORY_RESULT, {2, defeats, 3}, {2, victories, 3}, daily},
                    {BOSS_RESULT, {5, victories, 4}, {4, victories, 4}, boss},
                    {CAMP_CHALLENGE_RESULT, {1, 6, defeats, 2}, {1, 6, defeats, 4}, camp},
                    {TOWER_RESULT, {4, byFloor, 0}, {3, byFloor, 0}, tower},
                    {TOWER_RESULT, {0, byDefeats, 4}, {0, byDefeats, 3}, tower}};
  for (const auto& [type, right, wrong, battle] : conditions) {
    EXPECT_TRUE(Holds(type, right, battle)) << engine::NameOf(type);
    EXPECT_FALSE(Holds(type, wrong, battle)) << engine::NameOf(type);
    // The right parameters must fail after a story battle: fitting records aren't enough when
    // another kind of battle has ended.
    EXPECT_FALSE(Holds(type, right, {BattleType::Story, 2, 1, 1})) << engine::NameOf(type);
  }
}

TEST_F(ParcelsTest, AParcelKnowsWhoHasBeenHereForLong) {
  EXPECT_FALSE(Holds(REGIST_TIME, {0}, {}));  // nobody knows since when
  // The first launch was 100 seconds ago. The limits of 90 and 110 leave ten seconds on either
  // side, so a slow run doesn't change the result.
  engine::Preferences::Set("App First Launches Time", static_cast<int>(TimeUtils::GetTime()) - 100);
  EXPECT_TRUE(Holds(REGIST_TIME, {90}, {}));
  EXPECT_FALSE(Holds(REGIST_TIME, {110}, {}));
  // The token level is an inclusive bound: the fixture's 5 satisfies 5, but not 6.
  EXPECT_TRUE(Holds(TOKEN_LEVEL, {5}, {}));
  EXPECT_FALSE(Holds(TOKEN_LEVEL, {6}, {}));
}

TEST_F(ParcelsTest, TwoThatWaitHaveADoorEach) {
  PushGiftPackage::PopGift(11);
  EXPECT_TRUE(FeatureDoor::IsOpen("PushGift"));
  // One waiting parcel fills place 0; the second door needs a list of two.
  EXPECT_FALSE(FeatureDoor::IsOpen("SecondPushGift"));
  PushGiftPackage::PopGift(12);
  EXPECT_TRUE(FeatureDoor::IsOpen("SecondPushGift"));
}

TEST_F(ParcelsTest, AParcelForDiamondsIsPaidOnce) {
  constexpr int candles = 31, candle = 2003;
  PushGiftPackage::PopGift(candles);
  // Looked up on each call, because the dialog appears some time after PopGift and not within it.
  auto parcel = [] { return DialogManager::FindDialog<PushGiftPackageDialog>(); };
  ASSERT_TRUE(PlayUntil(parcel));
  Play(3);
  // The worth is the factor of the old price: 45 diamonds times 1.33 is 59.85, rounded to the 60
  // below.
  EXPECT_EQ(parcel()->Worth->Get<engine::ui::Label>()->Text(), "Worth 133%");
  EXPECT_EQ(parcel()->OriginalPrice->Text(), "60");
  Click(parcel()->DiamondBtn);
  ASSERT_TRUE(PlayUntil([&] { return !parcel()->IsShowing(); }));
  // The player starts with 300 diamonds, and one payment of 45 must be missing, not two.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Diamond), 300 - 45);
  EXPECT_EQ(PlayerData::Get().GetItemCount(candle), 3);
  // Diamonds don't set the GiftRecharge mark, so the door closes because the purchase counts
  // against the gift's limit.
  EXPECT_FALSE(FeatureDoor::IsOpen("PushGift"));
  EXPECT_EQ(PlayerOnServer->Kept<Init>().giftbuyinfo().at(candles), 1);
}

TEST_F(ParcelsTest, AFreeParcelCostsNothingLess) {
  // buyType 3 without a diamondCost makes a free gift. Its worthContent of 2000 is above 1000, so
  // a cost of zero is the one reason left for showing no old price.
  PushGiftDatas.Read(R"({"td_push_gift_data": [{"id": 904, "Trigger": 3, "duration": 60, "buyType": 3,
                                                "worthContent": 2000}]})",
                     AnyTable::Absent::Stay);
  PushGiftPackage::PopGift(904);
  auto parcel = [] { return DialogManager::FindDialog<PushGiftPackageDialog>(); };
  ASSERT_TRUE(PlayUntil(parcel));
  EXPECT_FALSE(parcel()->OriginalPrice->Host()->IsActive());
}

TEST_F(ParcelsTest, APresentThatNobodyTookComesByMailOnce) {
  constexpr int present = 11, candles = 31, hour = 3600;
  // Both parcels come, but one letter is expected: the candles cost diamonds and are no present.
  for (int parcel : {present, candles}) PushGiftPackage::PopGift(parcel);
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<PushGiftPackageDialog>(); }));
  Play(1);
  auto letters = [this] {
    return std::ranges::count(PlayerOnServer->Kept<GetAllMailResponse>().mail(), server::StillYours,
                              &::PlayerMail::mailid);
  };
  // The hours add up to 23, 48 less 23, and 50 in total, that is 23, 25 and 50 after the parcels
  // came. The door is still open before a day is over and shut after it; the letter is there on
  // the second visit, and the third must not bring another.
  const struct {
    int Hours;
    bool IsWaiting;
  } visits[] = {{23, true}, {2, false}, {25, false}};
  for (const auto& [hours, isWaiting] : visits) {
    engine::Clock::AdvanceForTest(hours * hour);
    ComeAgain();
    EXPECT_EQ(FeatureDoor::IsOpen("PushGift"), isWaiting);
    EXPECT_EQ(letters(), isWaiting ? 0 : 1);
  }
}

TEST_F(ParcelsTest, AParcelForMoneyGoesWhenThatIsConfirmedHoweverLate) {
  MayDiffer.insert({"paid", "product 2"});
  constexpr int forMoney = 903, product = 2, family = 7;
  // Trigger 3 keeps the gift from coming by itself, and the family 7 gives it an unsold count that
  // the payment can clear.
  PushGiftDatas.Read(R"({"td_push_gift_data": [{"id": 903, "Trigger": 3, "duration": 60, "buyType": 1,
                                                "rechargeId": 2, "limits": 1, "CDType2": 7}]})",
                     AnyTable::Absent::Stay);
  PushGiftPackage::PopGift(forMoney);
  EXPECT_TRUE(FeatureDoor::IsOpen("PushGift"));
  ::RechargeAwardResponse delivery;
  // The message names the product alone; the gift is found through its rechargeId of 2.
  delivery.set_rechargeid(product);
  ::RechargeInfo& bought = *delivery.add_rechargeinfo();
  bought.set_rechargeid(product);
  bought.set_totalcount(1);
  // Nobody has clicked in the window, so the parcel must go through the delivery itself and not
  // through the dialog's callback.
  PlayerOnServer->Push("push.rechargeAward", delivery);
  Server.SendPushes();
  EXPECT_TRUE(PlayUntil([] { return !FeatureDoor::IsOpen("PushGift"); }));
  // PopGift had raised this count to 1.
  EXPECT_EQ(SettingUtil::GetPlayerInt(EPlayerSettingKey::GiftTypeRechargeTag, family), 0) << "nobody refused";
}

TEST_F(ParcelsTest, WhatNobodyTookKeepsAwayItsFamilyOnly) {
  constexpr int alone = 901, inFamily = 902, hour = 3600;
  // Read answers with an error text, so an empty one means that both rows were accepted.
  ASSERT_EQ(PushGiftDatas.Read(R"({"td_push_gift_data": [
                {"id": 901, "Trigger": 2, "duration": 60, "triggerCD": 1800, "buyType": 3, "Priority": 90},
                {"id": 902, "Trigger": 2, "duration": 60, "triggerCD": 1800, "buyType": 3, "Priority": 80,
                 "CDType2": 7}]})",
                               AnyTable::Absent::Stay),
            "");
  auto comesAgain = [](int gift) {
    // Three arrivals bring the family's count to 3, which asks for a rest of a day. The gift
    // without a family keeps a factor of 1 and rests for its 1800 seconds.
    for (int i = 0; i < 3; ++i) PushGiftPackage::PopGift(gift);
    // An hour is longer than the duration of 60 seconds, so the parcels popped above no longer
    // wait and a gift in the list must have come anew.
    engine::Clock::AdvanceForTest(hour);
    // Both rows have Trigger 2, which is UpgradeStar, so this one call considers them both.
    PushGiftPackage::TriggerPushGift({PushGiftTrigger::UpgradeStar});
    return std::ranges::count(PushGiftPackage::ShowingPushGiftList(), gift, &PushGiftPrototype::Id) > 0;
  };
  EXPECT_FALSE(comesAgain(inFamily));
  EXPECT_TRUE(comesAgain(alone));
}

}  // namespace
}  // namespace game
