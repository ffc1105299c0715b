#include "battle/sim/UnitEnums.h"
#include "equip.pb.h"
#include "features/cardup/EquipGrowthPrototype.h"
#include "features/cardup/EquipManager.h"
#include "features/cardup/EquipPrototype.h"
#include "features/cardup/EquipSelectDialog.h"
#include "features/cardup/EquipStrengthDialog.h"
#include "features/cardup/OneKeyUpgradeStarDialog.h"
#include "features/cardup/UpgradeStarDialog.h"
#include "features/cardup/UpgradeSuccessDialog.h"
#include "init.pb.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "testing/ContentTest.h"
#include "testing/ServerTest.h"
#include "ui/DialogManager.h"
#include "ui/RewardDialog.h"

namespace game {
namespace {

constexpr int64_t ODA = 2, OTHER_ODA = 9;
constexpr int SCARF = 1, UMBRELLA = 4, WHETSTONE = 6101;

class CardupTest : public ServerTest {
 protected:
  CardupTest() {
    LoadSampleTables();
    SignIn();
  }
  Init& Saved() { return PlayerOnServer->Kept<Init>(); }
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
  Play(1);
  EXPECT_EQ(Saved().equip(0).level(), 2);
  EXPECT_EQ(PlayerData::Get().GetItemCount(WHETSTONE), 0);
  EXPECT_FLOAT_EQ(Card(ODA)->GetEquipAttrAddPercent(HeroDataKey::HP), 0.022f);
}

// The player has a second Oda, who has learned something, and has come far enough.
class StarTest : public CardupTest {
 protected:
  StarTest() {
    Saved().set_playerlevel(6);
    Hero& other = *Saved().add_hero();
    other = Saved().hero(1);
    other.set_uuid(OTHER_ODA);
    other.set_herolevel(3);
    Login();
  }
};

TEST_F(StarTest, AHelperBringsAStarAndLeavesItsGold) {
  auto stars = DialogManager::PopDialog<UpgradeStarDialog>();
  stars->OnInit(Card(ODA));
  stars->OnUpgradeStar();  // a place is empty
  EXPECT_TRUE(stars->IsLit(Card(OTHER_ODA)));
  stars->OnClickUnit(Card(OTHER_ODA));
  stars->OnUpgradeStar();
  ASSERT_TRUE(PlayUntil([] { return DialogManager::FindDialog<UpgradeSuccessDialog>(); }));
  EXPECT_EQ(Card(ODA)->Star, 2);
  EXPECT_EQ(Card(OTHER_ODA), nullptr);
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + 35 + 45);
  EXPECT_EQ(Saved().resource(0).count(), 5000 + 35 + 45);
  EXPECT_FALSE(stars->IsChosen(Card(ODA)));

  DialogManager::FindDialog<UpgradeSuccessDialog>()->OnBackPressed();
  Play(1);
  EXPECT_TRUE(DialogManager::FindDialog<RewardDialog>());
  EXPECT_EQ(PlayerData::Get().GetAmount(PlayerDataKey::Gold), 5000 + 35 + 45);
}

TEST_F(StarTest, WhoIsNeededElsewhereHelpsNobody) {
  auto stars = DialogManager::PopDialog<UpgradeStarDialog>();
  EXPECT_TRUE(stars->IsLit(Card(ODA)));  // as long as nobody is chosen
  stars->OnInit(Card(OTHER_ODA));
  EXPECT_FALSE(stars->IsLit(Card(ODA)));  // she is in the squad
  ASSERT_EQ(OneKeyUpgradeStarDialog::FindPairs(Race::human).size(), 1u);
  Card(OTHER_ODA)->IsLock = true;
  EXPECT_TRUE(OneKeyUpgradeStarDialog::FindPairs(Race::human).empty());
}

TEST_F(ContentTest, Gear) {
  HasText(EquipDatas, &EquipPrototype::NameKey);
  HasText(EquipDatas, &EquipPrototype::DesKey);
  HasPicture(EquipDatas, &EquipPrototype::IconList);
  for (int level = 1; level <= 30; ++level)
    for (UnitType wearer : {UnitType::Hero, UnitType::Tower, UnitType::Unit})
      for (const CommonParam& cost : EquipStrengthDialog::PriceOf(level, wearer))
        EXPECT_TRUE(Exists(cost.Type, cost.Id)) << level;
}

}  // namespace
}  // namespace game
