/*
 * Checks the player's unit inventory against a small cost table that the fixture writes before it
 * logs in. The tests change the logged-in player's inventory through Cards() and read back stars,
 * cards held and what is offered next. Shortages arrive as events that are summed in Missing, so
 * the tests run a frame before they look at it. One test takes the inventory through JSON text and
 * back, then adds damaged entries.
 */
#include "model/UnitInventory.h"

#include "battle/sim/UnitPrototype.h"
#include "foundation/EventManager.h"
#include "model/tests/CardsTest.h"

namespace game {

namespace {

class UnitInventoryTest : public CardsTest {
 protected:
  UnitInventoryTest() {
    // The unit costs are the ones the first test counts with: 10 cards unlock a hero, 20 more
    // bring the second star and 50 the third.
    engine::Files::Write(TestFolder() + "/tables/qm_cost_data.json", R"({"Costs": [
      {"id": "Evolve Hero", "currency": "unit", "cost": [10, 20, 50]},
      {"id": "UpgradeHero", "currency": "gold", "cost": [100, 180]}]})");
    EventManager::AddListener<&UnitInventoryTest::OnShortage>(this);
    Login();
  }
  static const UnitPrototype* Unit(const char* id) { return Units.Find(id); }
  static UnitInventory& Cards() { return PlayerData::Get().Record<UnitInventory>(); }
  void OnShortage(const InsufficientUnitsEvent& event) { Missing += event.Amount; }

  int Missing = 0;
};

TEST_F(UnitInventoryTest, ACardIsUnlockedAndRisesByItsCards) {
  auto oda = Cards().AddCards(Unit("oda"), 15);
  EXPECT_EQ(oda->Rarity(), 0);
  EXPECT_EQ(oda->CalcUnlockCost(), 10);
  // 15 cards pay the 10 for the unlock, and the 5 left over are short of the 20 for a second star.
  EXPECT_EQ(oda->CalcPotentialRarity(), 1);
  EXPECT_EQ(Cards().ReturnUnlockable(), oda);
  EXPECT_EQ(Cards().Count(), 0);

  // Paying and rising are separate steps: ProcessUnlock takes no cards itself, as the sums further
  // down show.
  Cards().Spend(Unit("oda"), 10);
  oda->ProcessUnlock();
  EXPECT_EQ(Cards().StarCount(), 1);
  EXPECT_FALSE(oda->CanEvolve(false));
  Frames(1);
  EXPECT_EQ(Missing, 0);
  EXPECT_FALSE(oda->CanEvolve(true));
  Frames(1);
  // 5 cards are left and the next star costs 20, so 15 are missing. Only the call with true
  // reports them.
  EXPECT_EQ(Missing, 15);

  Cards().AddCards(Unit("oda"), 75);
  // 5 + 75 = 80 cards: 20 for the second star, 50 for the third, and 10 remain.
  EXPECT_EQ(Cards().PotentialStarCount(), 3);
  EXPECT_EQ(Cards().ReturnEvoleable(Race::human), oda);
  EXPECT_FALSE(Cards().ReturnEvoleable(Race::evil));
  Cards().Spend(Unit("oda"), 20);
  oda->ProcessEvolve();
  EXPECT_EQ(oda->Prototype()->Id, "oda2");
  EXPECT_EQ(oda->CumulativeCardCount(), 60 + 10 + 20);
  // With two stars the player may see the wall, and not yet the imp.
  EXPECT_EQ(Cards().ReturnRevealable(), Unit("wall"));
  EXPECT_TRUE(Cards().HasUnseenRevealable());

  // 80 - 20 leaves 60 cards, so 61 is the smallest amount that must be refused.
  EXPECT_THROW(Cards().Spend(Unit("oda"), 61), engine::InvalidOperation);
  EXPECT_THROW(Cards().AddUnit(std::make_shared<UnitInventoryItem>(Unit("oda2"))), engine::InvalidOperation);
}

TEST_F(UnitInventoryTest, ARaceIsAsStrongAsItsLowestCard) {
  auto add = [](const char* unit) { Cards().AddUnit(std::make_shared<UnitInventoryItem>(Unit(unit))); };
  add("oda3");
  // Still 0, because the wall is missing. The keep, a human tower, is never added and doesn't hold
  // the level back.
  EXPECT_EQ(Cards().GetRacialAblilityLevelCache(Race::human), 0);
  add("wall");
  EXPECT_EQ(Cards().GetRacialAblilityLevelCache(Race::human), 1);
}

TEST_F(UnitInventoryTest, UnitsAreChosenBySelectors) {
  struct {
    UnitSelectorType Selector;
    const char *Wanted, *Units;
  } cases[] = {
      {UnitSelectorType::AnyUnit, "", "oda oda2 oda3 wall imp keep "},
      {UnitSelectorType::AnyUnlockedUnit, "", "wall "},
      {UnitSelectorType::Race, "evil", "imp "},
      {UnitSelectorType::Race, "Evil", ""},
      {UnitSelectorType::CreatureOfRace, "human", "oda oda2 oda3 wall "},
      {UnitSelectorType::TowerOfRace, "human", "keep "},
      {UnitSelectorType::UnitByUnitType, "Unit", "wall imp "},
      {UnitSelectorType::UnitByBaseId, "oda", "oda oda2 oda3 "},
      {UnitSelectorType::UnitById, "imp, oda2", "oda2 imp "},
      {UnitSelectorType::UnitById, "imp ", ""},
  };
  Cards().AddUnit(std::make_shared<UnitInventoryItem>(Unit("wall")));
  // One card doesn't unlock the imp, so AnyUnlockedUnit finds the wall alone.
  Cards().AddCards(Unit("imp"), 1);
  for (const auto& [selector, wanted, units] : cases) {
    std::string chosen;
    // Ids are joined in the order of Units, not of the selector's list: "imp, oda2" gives "oda2
    // imp ".
    for (const UnitPrototype& unit : Units)
      if (unit.Matches(selector, wanted)) chosen += unit.Id + " ";
    EXPECT_EQ(chosen, units) << engine::NameOf(selector) << " " << wanted;
  }
}

TEST_F(UnitInventoryTest, IsSavedAndRead) {
  auto oda = Cards().AddCards(Unit("oda2"), 15);
  // Above 2^53, where a double no longer holds every whole number; hence the text in the JSON.
  oda->FatigueEnds = 638'000'000'000'000'000;
  oda->LastSquadIndex = 2;
  engine::Json saved = engine::Json::Parse(Cards().ToJson().Write());
  EXPECT_EQ(saved["oda"].Text("fat"), "638000000000000000");
  EXPECT_EQ(UnitInventory::FromJson(saved).ToJson().Write(), saved.Write());

  // A card that lies in a wrong place becomes the one of that place.
  ExpectError("key = wall, prototype = oda2");
  saved.Set("wall", saved["oda"]);
  saved.Set("nobody", engine::Json::NewObject({{"id", "nobody"}}));
  UnitInventory repaired = UnitInventory::FromJson(saved);
  // Of the keys oda, wall and nobody, only the first is expected back.
  EXPECT_EQ(repaired.Inventory().Keys(), (std::vector<std::string>{"oda"}));
}

}  // namespace

}  // namespace game
