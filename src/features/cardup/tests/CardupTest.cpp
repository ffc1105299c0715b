/*
 * Tests gear, skins, stars, relics, reduction and promotion by sending commands to a test server
 * and comparing both sides: Saved() is the server's record and PlayerData the client's. What a
 * player starts with is written to the server before Login, which brings it to the client. Gifts
 * made after Login need two steps, Give on the server and HandleRewardList on the client.
 * PlayUntil waits for a change that must come, while Play(1) leaves time for one that must not.
 * The last test instead goes through the gear table and the prices of its levels.
 */
#include "battle/sim/UnitPrototype.h"
#include "data/CostPrototype.h"
#include "equip.pb.h"
#include "features/cards/HeroCommands.h"
#include "features/cardup/EquipGrowthPrototype.h"
#include "features/cardup/EquipManager.h"
#include "features/cardup/EquipPrototype.h"
#include "features/cardup/EquipSelectDialog.h"
#include "features/cardup/EquipStrengthDialog.h"
#include "features/cardup/OneKeyUpgradeStarDialog.h"
#include "features/cardup/PromotePrototype.h"
#include "features/cardup/Reduction.h"
#include "features/cardup/ReductionPrototype.h"
#include "features/cardup/RelicCommands.h"
#include "features/cardup/RelicLevelPrototype.h"
#include "features/cardup/RelicPrototype.h"
#include "features/cardup/RelicSuitPrototype.h"
#include "features/cardup/StarCommands.h"
#include "features/cardup/UnitSkinPrototype.h"
#include "features/cardup/UpgradeStarDialog.h"
#include "features/cardup/UpgradeSuccessDialog.h"
#include "features/tasks/TaskPrototype.h"
#include "hero.pb.h"
#include "init.pb.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "relic.pb.h"
#include "task.pb.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

// ODA is the second saved hero, which is why the tests read her as hero(1); OTHER_ODA exists only
// in StarTest.
constexpr int64_t ODA = 2, OTHER_ODA = 9;
constexpr int SCARF = 1, UMBRELLA = 4, WHETSTONE = 6101;

class CardupTest : public ServerTest {
 protected:
  CardupTest() {
    LoadSampleTables();
    // Login is left to the tests, so that they can change what is saved before the client reads
    // it.
    SignIn();
  }
  // A reference into the server's own record, so writing through it changes what the server knows,
  // not what the client shows.
  Init& Saved() { return PlayerOnServer->Kept<Init>(); }
  // Looks the card up anew on each call and gives null once it is gone, which is how the tests see
  // that a card was used up.
  static std::shared_ptr<HeroData> Card(int64_t uuid) { return PlayerData::Get().GetPlayerHero(uuid); }
};

TEST_F(CardupTest, GearIsPutOnAndSharpened) {
  EquipInfo& scarf = *Saved().add_equip();
  scarf.set_configid(SCARF);
  scarf.set_level(1);
  Item& stones = *Saved().add_item();
  stones.set_uuid(1);
  stones.set_configid(WHETSTONE);
  stones.set_count(1);
  Login();
  EXPECT_TRUE(EquipManager::UnitCanActiveEquip(*Card(ODA)));

  auto choice = DialogManager::PopDialog<EquipSelectDialog>();
  choice->SetData(Card(ODA));
  choice->TryChangeEquip(UMBRELLA);  // not found yet
  choice->TryChangeEquip(SCARF);
  ASSERT_TRUE(PlayUntil([] { return Card(ODA)->WearEquipConfigId == SCARF; }));
  EXPECT_EQ(Saved().hero(1).equipconfigid(), SCARF);
  EXPECT_FLOAT_EQ(Card(ODA)->GetEquipAttrAddPercent(HeroDataKey::HP), 0.02f);

  auto sharpen = DialogManager::PopDialog<EquipStrengthDialog>();
  sharpen->SetData(Card(ODA)->EquipData(), UnitType::Hero);
  sharpen->OnStrength();
  sharpen->OnStrength();  // there was only one stone
  ASSERT_TRUE(PlayUntil([] { return Card(ODA)->EquipData()->Level == 2; }));
  // Leaves time for the second request, so that level 2 and no stones show that it changed
  // nothing.
  Play(1);
  EXPECT_EQ(Saved().equip(0).level(), 2);
  EXPECT_EQ(PlayerData::Get().GetItemCount(WHETSTONE), 0);
  // One level adds a tenth of the first bonus: 0.02 at level 1 becomes 0.022 at level 2.
  EXPECT_FLOAT_EQ(Card(ODA)->GetEquipAttrAddPercent(HeroDataKey::HP), 0.022f);
}

TEST_F(CardupTest, ASkinIsFoundAndWorn) {
  UnitSkinDatas.Read(R"({"td_unit_skin_data": [{"id": "oda_01", "skinIdList": [501, 502]}]})",
                     AnyTable::Absent::Stay);
  Login();
  HeroReplaceSkinRequest request;
  request.set_herouuid(ODA);
  // The request names a skin by its number on the card, not by its id: 502 is second in
  // skinIdList, so it is 2.
  request.set_skinid(2);
  HeroReplaceSkinCommand.Send(request);  // not found yet
  Play(1);
  EXPECT_EQ(Saved().hero(1).wearskin(), 1);

  HeroReductionResponse found;
  PlayerOnServer->Give({SKIN, 502, 1}, found);
  // The same skin again, to show that the server keeps it just once.
  PlayerOnServer->Give({SKIN, 502, 1}, found);
  EXPECT_EQ(Saved().heroskininfo(0).skinid_size(), 1);
  RewardManager::HandleRewardList(found.rewardlist());
  EXPECT_TRUE(PlayerData::Get().IsPlayerHasSkin(502));
  HeroReplaceSkinCommand.Send(request);
  Play(1);
  EXPECT_EQ(Card(ODA)->WearSkin, 2);
}

// The player has a second Oda, who has learned something, and has come far enough.
class StarTest : public CardupTest {
 protected:
  StarTest() {
    Saved().set_playerlevel(6);
    Hero& other = *Saved().add_hero();
    other = Saved().hero(1);
    // The assignment copies the uuid too, so the new one has to be set after it, or both cards
    // would share one.
    other.set_uuid(OTHER_ODA);
    // Levels above 1 are what the card gives gold back for when it is used up.
    other.set_herolevel(3);
    Login();
  }
};

TEST_F(StarTest, AHelperBringsAStarAndLeavesItsGold) {
  auto stars = DialogManager::PopDialog<UpgradeStarDialog>();
  stars->OnInit(Card(ODA));
  stars->OnUpgradeStar();  // a place is empty
  EXPECT_TRUE(stars->IsLit(Card(OTHER_ODA)));
  // The helper fills the empty place, so the same call that did nothing before now goes through.
  stars->OnClickUnit(Card(OTHER_ODA));
  stars->OnUpgradeStar();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<UpgradeSuccessDialog>(); }));
  EXPECT_EQ(Card(ODA)->Star, 2);
  EXPECT_EQ(Card(OTHER_ODA), nullptr);
  // The helper was at level 3, and the levels it had gained give back 35 + 45 = 80 gold, which
  // makes 5080 on both sides.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + 35 + 45);
  EXPECT_EQ(Saved().resource(0).count(), 5000 + 35 + 45);
  EXPECT_FALSE(stars->IsChosen(Card(ODA)));

  DialogManager::FindDialog<UpgradeSuccessDialog>()->OnBackPressed();
  Play(1);
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>());
  // Gold is checked again because showing the reward must not pay it a second time.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + 35 + 45);
}

TEST_F(StarTest, TheServerTakesNobodyWhoDoesNotFit) {
  constexpr int64_t gatewarden = 3;
  // ODA can't be her own helper, and the gatewarden is a different card. The requests go out
  // without the dialog, so it is the server that has to refuse them.
  for (int64_t helper : {ODA, gatewarden}) {
    HeroSyntheticRequest request;
    request.set_herouuid(ODA);
    request.set_index1herouuid(helper);
    HeroUpgradeStarCommand.Send(request);
    Play(1);
    EXPECT_EQ(Saved().hero(1).star(), 1) << helper;
    // Five are the four saved heroes and the second Oda; a helper that had been used up would
    // leave four.
    EXPECT_EQ(Saved().hero_size(), 5) << helper;
  }
}

TEST_F(StarTest, WhoIsNeededElsewhereHelpsNobody) {
  auto stars = DialogManager::PopDialog<UpgradeStarDialog>();
  EXPECT_TRUE(stars->IsLit(Card(ODA)));  // as long as nobody is chosen
  stars->OnInit(Card(OTHER_ODA));
  EXPECT_FALSE(stars->IsLit(Card(ODA)));  // she is in the squad
  // The two Odas make the one pair, although ODA is in the squad. Locking the other one leaves no
  // pair.
  ASSERT_EQ(OneKeyUpgradeStarDialog::FindPairs(Race::human).size(), 1u);
  Card(OTHER_ODA)->IsLock = true;
  EXPECT_TRUE(OneKeyUpgradeStarDialog::FindPairs(Race::human).empty());
}

TEST_F(CardupTest, ARelicGetsAStarAndLevelsAndGivesItsDustBack) {
  constexpr auto stay = AnyTable::Absent::Stay;
  RelicSuitDatas.Read(R"({"td_relic_suit_data": [{"id": 1, "suitnum": 1}]})", stay);
  // Just the first relic is given below, with 10 pieces, exactly what its star costs.
  RelicDatas.Read(R"({"td_relic_data": [{"id": 10101, "suit": 1, "piece": 10},
                                        {"id": 10102, "suit": 1, "quality": 2, "piece": 20}]})",
                  stay);
  // The step from 49 to 50 costs 5 dust, just as much as is given below, and needs one star.
  RelicLevelDatas.Read(R"({"td_relic_level_data": [{"id": 49, "cost": 7},
                                                   {"id": 50, "cost": 5, "requiredStars": 1}]})",
                       stay);
  CostDatas.Read(R"({"td_cost_data": [{"id": "RelicReset", "currency": [1, 3], "cost": [50, 80]}]})", stay);
  constexpr int dust = 1;
  ResetRelicLevelResponse found;
  PlayerOnServer->Give({RELIC, 10101, 10}, found);
  PlayerOnServer->Give({::ResourceType, dust, 5}, found);
  // The relic is there because of the gift above. Its level is set before Login, so the client
  // starts with 49 as well.
  Saved().mutable_relic(0)->set_level(49);
  Login();
  PlayerData& player = PlayerData::Get();
  auto canRise = [] { return RedPointSystem::Holds(RedPointFunctionBranch::HasRelicCanUpgrade); };
  EXPECT_TRUE(canRise());

  UpgradeRelicNewLevelRequest polish;
  polish.set_suitid(1);
  polish.set_sequence(1);
  RelicStrengthCommand.Send(polish);  // it has no star yet
  UpgradeRelicLevelRequest mend;
  mend.set_suitid(1);
  mend.set_sequence(1);
  UpgradeRelicLevelCommand.Send(mend);
  ASSERT_TRUE(PlayUntil([&] { return player.GetRelicTotalStar() == 1; }));
  // Still 49, which shows that the first polish was refused and its dust kept for the second.
  EXPECT_EQ(player.GetRelicTotalLevel(), 49);
  // The pieces are spent. There is dust enough for a level, as the next step shows, but that
  // doesn't light this red point.
  EXPECT_FALSE(canRise());

  RelicStrengthCommand.Send(polish);
  ASSERT_TRUE(PlayUntil([&] { return player.GetRelicTotalLevel() == 50; }));
  EXPECT_EQ(player.GetAmount(PlayerDataKey::RelicExp), 0);

  ResetRelicLevelRequest reset;
  reset.set_suitid(1);
  RelicResetCommand.Send(reset);
  ASSERT_TRUE(PlayUntil([&] { return player.GetRelicTotalLevel() == 0; }));
  EXPECT_EQ(player.GetRelicTotalStar(), 1);
  // The dust of both level rows comes back, 7 for 49 and 5 for 50, though the player only paid the
  // 5 in this test. The star stays.
  EXPECT_EQ(player.GetAmount(PlayerDataKey::RelicExp), 7 + 5);
  EXPECT_EQ(player.GetAmount(PlayerDataKey::Diamond), 300 - 50);
  // The first reset cost 50, so the next one is priced at 80.
  EXPECT_EQ(player.GetRelicResetCost().back(), 80);
}

TEST_F(StarTest, ACardGoesHomeForAWatchAndLeavesWhatItWasMadeOf) {
  ReductionDatas.Read(R"({"td_reduction_data": [{"id": 1001, "reductionMainCard": [
                          {"Stars": 6, "unitCardType": 2, "unitCardId": 6101, "unitCardNum": 1},
                          {"Stars": 7, "unitCardType": 2, "unitCardId": 6101, "unitCardNum": 3}]}]})",
                      AnyTable::Absent::Stay);
  HeroReductionRequest request;
  request.set_herouuid(OTHER_ODA);
  HeroReductionCommand.Send(request);  // she has one star
  Play(1);
  EXPECT_TRUE(Card(OTHER_ODA));

  // Only the server's card gets the stars; the client still shows one, so the answer rests on what
  // the server knows.
  PlayerOnServer->FindHero(OTHER_ODA).set_star(7);
  HeroReductionCommand.Send(request);  // there is no watch
  Play(1);
  EXPECT_TRUE(Card(OTHER_ODA));

  HeroReductionResponse gifts;
  PlayerOnServer->Give({ItemType, Reduction::GoldWatch, 1}, gifts);
  RewardManager::HandleRewardList(gifts.rewardlist());
  HeroReductionCommand.Send(request);
  ASSERT_TRUE(PlayUntil([] { return !Card(OTHER_ODA); }));
  // Seven stars pay the row for 7 alone, which is 3 whetstones, and not the row for 6 on top of
  // it.
  EXPECT_EQ(PlayerData::Get().GetItemCount(WHETSTONE), 3);
  EXPECT_EQ(PlayerData::Get().GetItemCount(Reduction::GoldWatch), 0);
  // The levels are paid back as well, with the same 80 gold that a helper leaves.
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + 35 + 45);
}

TEST_F(StarTest, ACardIsPromotedAndKeepsItsStars) {
  constexpr int quill = 1002, medal = 6001, task = 1;
  constexpr int64_t slinger = 4;
  // The price is 2 medals, but a card with 2 stars pays three times that: 6 of the 7 given below,
  // so 1 is left.
  PromoteDatas.Read(R"({"td_promote_data": [{"id": 1002, "costId": [1001], "costAttachId": [3002],
                        "costItem": [{"Id": 6001, "Num": 2}], "requireMinStars": 1, "taskList": [1],
                        "costItemMultiple": [{"Stars": 2, "Multiple": 3}]}]})",
                    AnyTable::Absent::Stay);
  PromoteResponse gifts;
  PlayerOnServer->Give({ItemType, medal, 7}, gifts);
  RewardManager::HandleRewardList(gifts.rewardlist());
  PlayerOnServer->FindHero(OTHER_ODA).set_star(2);
  PromoteRequest request;
  request.set_targetheroid(quill);
  request.set_mainhero(OTHER_ODA);
  request.add_herouuid(slinger);
  // Sends the request and takes it as refused if both cards are still there. False means that at
  // least one is gone, so the end of the test looks at each of them.
  auto isRefused = [&] {
    HeroPromoteCommand.Send(request);
    Play(1);
    return Card(OTHER_ODA) && Card(slinger);
  };
  EXPECT_TRUE(isRefused());  // the slinger has fewer stars
  PlayerOnServer->FindHero(slinger).set_star(2);
  EXPECT_TRUE(isRefused());  // a task is left
  TaskInfo& done = *PlayerOnServer->Kept<HeroPromoteTaskResponse>().add_taskinfo();
  done.set_taskid(task);
  // The progress comes from the task's own row, so the task counts as done whatever number the
  // table asks for.
  done.set_taskvalue(TaskDatas[task].Progress);

  EXPECT_FALSE(isRefused());
  EXPECT_FALSE(Card(OTHER_ODA));
  EXPECT_FALSE(Card(slinger));
  // The promoted card is a new one, found as the last in the dictionary; stars and level must have
  // come over from the second Oda.
  auto promoted = PlayerData::Get().HeroDic().Values().back();
  EXPECT_EQ(promoted->UnitProto->IntBaseUnitId, quill);
  EXPECT_EQ(promoted->Star, 2);
  EXPECT_EQ(promoted->Level, 3);
  EXPECT_EQ(PlayerData::Get().GetItemCount(medal), 1);
}

TEST_F(ContentTest, Gear) {
  HasText(EquipDatas, &EquipPrototype::NameKey);
  HasText(EquipDatas, &EquipPrototype::DesKey);
  HasPicture(EquipDatas, &EquipPrototype::IconList);
  // These are the levels that GetEquipGrowthPrototype clamps to, and each price for each kind of
  // wearer must name something that exists.
  for (int level = 1; level <= 30; ++level)
    for (UnitType wearer : {UnitType::Hero, UnitType::Tower, UnitType::Unit})
      for (const CommonParam& cost : EquipStrengthDialog::PriceOf(level, wearer))
        EXPECT_TRUE(Exists(cost.Type, cost.Id)) << level;
}

}  // namespace
}  // namespace game
