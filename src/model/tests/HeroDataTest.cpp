/*
 * Checks what a card is worth and what it shows: its figures by level and star, its skin and
 * equipment, what its owner's things add, and what keeps it busy. The fixture adds tables of
 * skins, equipment and relics to those of CardsTest. A test puts a card into State, logs in and
 * asks the HeroData; heroes made by CreateALocalHeroDataByConfigId stand beside it to show what
 * doesn't come from the player.
 */
#include "model/HeroData.h"

#include "battle/sim/UnitPrototype.h"
#include "model/EquipData.h"
#include "model/HeroOccupyType.h"
#include "model/UnitInventoryItem.h"
#include "model/tests/CardsTest.h"

namespace game {

namespace {

bool isOnBoard = false;
// Exists for the whole run, so it has to say no unless a test sets the flag. The fixture's
// destructor clears it again.
const HeroOccupation board(HeroOccupyType::AirShip, [](PlayerData&, int64_t) { return isOnBoard; });

class HeroDataTest : public CardsTest {
 protected:
  HeroDataTest() {
    // The lists are uneven on purpose of the sums below: skin 2 names two attributes but has one
    // percent, and skin 3 names attribute 1 twice.
    Write("td_unit_skin_data", R"(
      {"id": "oda", "skinIdList": [11, 12, 13], "skinResNameList": ["plain", "red", "gold"],
       "Skin1icon": "icon1", "Skin3icon": "icon3", "Skin1AttrTypeList": [1], "Skin1AttrPercentList": [0.5],
       "Skin2AttrTypeList": [1, 2], "Skin2AttrPercentList": [0.125],
       "Skin3AttrTypeList": [2, 1, 1], "Skin3AttrPercentList": [0.03, 0.0625, 0.0625]})");
    // A scarf for heroes, a doorbell for towers, and Oda's oar.
    Write("td_equip_data", R"(
      {"id": 21, "exclusiveType": 1, "exclusivePara": [1], "attrList": [{"attrId": 1, "attrNum": 50}],
       "attrGrowth": ["slow"], "Icon": ["scarf", "fine scarf"]},
      {"id": 22, "exclusiveType": 1, "exclusivePara": [2]},
      {"id": 23, "exclusiveType": 2, "exclusivePara": [1]})");
    Write("td_relic_suit_data", R"({"id": 1, "suitnum": 2})");
    Write("td_relic_data", R"({"id": 10101}, {"id": 10201})");
    Write("td_relic_level_data", R"({"id": 4, "levelAttr02": [{"attrType": 1, "attrPercent": 250}]})");
  }
  ~HeroDataTest() override { isOnBoard = false; }

  // The card has to be in State before the login that builds it.
  std::shared_ptr<HeroData> LoginWith(const ::Hero& card) {
    *State.add_hero() = card;
    return Login().GetPlayerHero(card.uuid());
  }
  static void AddEquip(::Init& state, int id, int level) {
    ::EquipInfo* equip = state.add_equip();
    equip->set_configid(id);
    equip->set_level(level);
  }
};

TEST_F(HeroDataTest, ACardIsAsStrongAsItsLevelAndStar) {
  auto oda = LoginWith(Card(1, "oda", 2));
  EXPECT_EQ(oda->HP(), 152);  // 151.5
  // 10 x 1.5, by the same curve as the life.
  EXPECT_EQ(oda->Attack(), 15);
  EXPECT_EQ(oda->SummonLevel(), 4);
  EXPECT_EQ(oda->Unit()->FinalCost, 100);
  EXPECT_EQ(oda->Unit()->Uuid, 1);

  // Star 2 brings the row oda2. It names no level curve, so its life is still 200 at level 4.
  oda->Update(Card(1, "oda", 4, 2));
  EXPECT_EQ(oda->UnitProto->Id, "oda2");
  EXPECT_EQ(oda->HP(), 200);
  EXPECT_EQ(oda->MaxLevel(), 4);

  // The game's data may lag behind the server's.
  ExpectError("there is no unit oda with star 9");
  // There is no row for star 9, so the card goes back to the base row instead of keeping oda2.
  oda->Update(Card(1, "oda", 4, 9));
  EXPECT_EQ(oda->UnitProto->Id, "oda");
  ExpectError("there is no unit stranger");
  // Without any row the object still has to answer: it is of no kind and has neither unit nor
  // equipment.
  HeroData stranger(Card(2, "stranger"));
  EXPECT_FALSE(stranger.IsHero() || stranger.IsTower() || stranger.IsSolider());
  EXPECT_FALSE(stranger.Unit());
  EXPECT_FALSE(stranger.EquipData());
}

TEST_F(HeroDataTest, WearsASkinThatTheUnitHas) {
  ::Hero card = Card(1, "oda");
  card.set_wearskin(3);
  auto oda = LoginWith(card);
  EXPECT_EQ(oda->NowWearSkinName(), "gold");
  EXPECT_EQ(oda->HeroIcon(), "icon3");

  // The unit has three skins, so number 4 falls back to the first.
  card.set_wearskin(4);
  ExpectError("使用默认的ID==1的皮肤");
  oda->Update(card);
  EXPECT_EQ(oda->NowWearSkinName(), "plain");

  ::HeroSkinInfo skins;
  skins.set_heroid("oda");
  // Given by number but asked for by id below: number 3 is id 13, number 2 is id 12, and 99
  // belongs to no unit.
  for (int skin : {1, 3}) skins.add_skinid(skin);
  PlayerData::Get().UpdateSkinData(skins);
  EXPECT_TRUE(PlayerData::Get().IsPlayerHasSkin(13));
  EXPECT_FALSE(PlayerData::Get().IsPlayerHasSkin(12));
  EXPECT_FALSE(PlayerData::Get().IsPlayerHasSkin(99));
}

TEST_F(HeroDataTest, ShowsTheEquipmentThatItWearsOrCould) {
  auto shown = [](const HeroData& card) {
    auto equip = card.EquipData();
    return equip ? std::to_string(equip->ConfigId) + (equip->IsUnLock ? " owned " : " preview ") +
                       std::to_string(equip->Level)
                 : "none";
  };
  *State.add_hero() = Card(2, "wall");
  auto oda = LoginWith(Card(1, "oda"));
  PlayerData& player = PlayerData::Get();
  EXPECT_EQ(shown(*player.GetPlayerHero(2)), "none");
  // The player owns no equipment yet, so the scarf for heroes is shown as a preview. The wall, a
  // soldier, has nothing to preview.
  EXPECT_EQ(shown(*oda), "21 preview 0");
  ::EquipInfo oar;
  oar.set_configid(23);
  oar.set_level(2);
  player.UpdateEquip(oar);
  // Owning the oar is enough for it to be shown; the card hasn't put it on.
  EXPECT_EQ(shown(*oda), "23 owned 2");
  EXPECT_EQ(oda->GetEquipAttrAddPercent(HeroDataKey::Attack), 0);
  // What the card wears goes before what it could wear, even if the player doesn't own it.
  oda->WearEquipConfigId = 21;
  EXPECT_EQ(shown(*oda), "21 preview 0");

  // A local hero doesn't see the player's oar. It shows equipment as owned only when it brings its
  // own, as the enemy does.
  EXPECT_EQ(shown(*HeroData::CreateALocalHeroDataByConfigId({.HeroId = "oda"})), "21 preview 0");
  auto enemy = HeroData::CreateALocalHeroDataByConfigId({.HeroId = "oda", .EquipId = 23, .EquipLevel = 9});
  EXPECT_EQ(shown(*enemy), "23 owned 9");
}

TEST_F(HeroDataTest, SkinsRelicsAndEquipmentOfItsOwnerRaiseIt) {
  ::HeroSkinInfo* skins = State.add_heroskininfo();
  skins->set_heroid("oda");
  for (int skin : {1, 2, 3}) skins->add_skinid(skin);
  ::RelicInfo* relic = State.add_relic();
  relic->set_suitid(1);
  relic->set_sequence(2);
  relic->set_quality(1);
  relic->set_level(4);
  AddEquip(State, 21, 2);
  ::Hero card = Card(1, "oda", 1, 2);
  card.set_equipconfigid(21);
  auto oda = LoginWith(card);
  // Whichever skin it wears, and the first one never.
  EXPECT_FLOAT_EQ(oda->GetSkinAttrAddPercent(HeroDataKey::Attack), 0.25);
  EXPECT_FLOAT_EQ(oda->GetSkinAttrAddPercent(HeroDataKey::HP), 0.03);
  EXPECT_FLOAT_EQ(oda->GetRelicAttrAddPercent(HeroDataKey::Attack), 0.25);
  // 50 grows by 1.2 at level 2 to 60, which counts as 0.06.
  EXPECT_FLOAT_EQ(oda->GetEquipAttrAddPercent(HeroDataKey::Attack), 0.06);
  // 0.25 from skins, 0.25 from the relic and 0.06 from the scarf.
  EXPECT_FLOAT_EQ(oda->GetTotalAttrAddPercent(HeroDataKey::Attack), 0.56);

  ::BattleHero hero;
  hero.set_configid("oda");
  hero.set_star(3);
  hero.set_level(5);
  hero.add_skinidlist(2);
  hero.mutable_wearequip()->set_configid(21);
  hero.mutable_wearequip()->set_level(9);
  // Empty suits, so that the player's relic adds nothing to the enemy.
  auto relics = std::make_shared<const RelicSuits>(BuildRelicSuits({}));
  auto enemy = HeroData::CreateALocalHeroDataByConfigId(hero, relics);
  EXPECT_EQ(enemy->UnitProto->Id, "oda3");
  // Only skin 2 and the scarf count. The curve "slow" ends at its second value, so level 9 still
  // gives 0.06.
  EXPECT_FLOAT_EQ(enemy->GetTotalAttrAddPercent(HeroDataKey::Attack), 0.125 + 0.06);
  hero.clear_skinidlist();
  hero.clear_wearequip();
  enemy = HeroData::CreateALocalHeroDataByConfigId(hero, relics);
  EXPECT_EQ(enemy->GetTotalAttrAddPercent(HeroDataKey::Attack), 0) << "The player's skins are his own.";
}

TEST_F(HeroDataTest, WhatKeepsItBusyComesInOrder) {
  auto oda = LoginWith(Card(1, "oda"));
  EXPECT_EQ(oda->GetHeroOccupyType(), HeroOccupyType::None);
  oda->IsLock = true;
  EXPECT_EQ(oda->GetHeroOccupyType(), HeroOccupyType::Lock);
  // The lock stays on, so this shows that the airship goes before it.
  isOnBoard = true;
  EXPECT_EQ(oda->GetHeroOccupyType(), HeroOccupyType::AirShip);
  EXPECT_EQ(oda->GetHeroAllOccupyType(), HeroOccupyType::AirShip);
}

}  // namespace

}  // namespace game
