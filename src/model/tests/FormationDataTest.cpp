/*
 * Checks which cards a squad takes, by its places, by the units already in it and by the battle it
 * is for. The fixture listens for PlayerArmyUpdatedEvent and keeps the last army as text, so that
 * a test sees both the answers and what listeners are told. The tests run a frame before they look
 * at that text.
 */
#include "model/FormationData.h"

#include "battle/sim/UnitPrototype.h"
#include "formation.pb.h"
#include "foundation/EventManager.h"
#include "model/PlayerArmy.h"
#include "model/PlayerData.h"
#include "model/UnitInventoryItem.h"
#include "model/tests/CardsTest.h"
#include "settings/SavedFormation.h"

namespace game {

namespace {

class FormationDataTest : public CardsTest {
 protected:
  FormationDataTest() { EventManager::AddListener<&FormationDataTest::OnArmy>(this); }
  void OnArmy(const PlayerArmyUpdatedEvent& event) {
    // The tower, the hero, then a part for each soldier's place. An empty place leaves an empty
    // part, so the commas at the end count.
    Heard = event.Army->TowerBaseUnitId + "," + event.Army->HeroBaseUnitId;
    for (const std::string& soldier : event.Army->BaseUnitIds) Heard += "," + soldier;
  }

  std::string Heard;
};

TEST_F(FormationDataTest, HasOneTowerOneHeroAndSoldiersOfDifferentKinds) {
  int64_t uuid = 0;
  for (const char* unit : {"keep", "keep", "oda", "oda2", "imp", "imp", "wall"})
    *State.add_hero() = Card(++uuid, unit);
  Login();
  FormationData formation(1, {99});  // a card that is gone
  EXPECT_FALSE(formation.PlayerArmy().HasValidArmy());
  std::string added;
  // The second keep, the second Oda and the second imp are refused, though each is a card of its
  // own. So are card 7 when it comes again and card 100, which nobody has.
  for (int64_t card : {1, 2, 3, 4, 5, 6, 7, 7, 100}) added += formation.AddUnitFromArmy(card) ? '+' : '-';
  EXPECT_EQ(added, "+-+-+-+--");
  EXPECT_EQ(formation.HeroIDS, (std::vector<int64_t>{99, 1, 3, 5, 7}));
  ::HeroFormation sent;
  formation.Write(sent);
  EXPECT_THAT(sent.herouuid(), testing::ElementsAre(1, 3, 5, 7)) << "The server knows no 99.";
  Frames(1);
  EXPECT_EQ(Heard, "keep,oda,imp,wall,,");
  EXPECT_TRUE(formation.PlayerArmy().HasValidArmy());

  EXPECT_TRUE(formation.RemoveUnitFromArmy(5));
  EXPECT_FALSE(formation.RemoveUnitFromArmy(5));
  Frames(1);
  // The wall keeps its place; the gap that the imp leaves isn't closed.
  EXPECT_EQ(Heard, "keep,oda,,wall,,");
}

TEST_F(FormationDataTest, OnTheMapsOfAGuildOtherSquadsFight) {
  Write("td_unit_data",
        R"({"id": "keep", "unitType": "Tower", "race": 1}, {"id": "oda", "unitType": "Hero", "race": 1},
    {"id": "quill", "unitType": "Hero", "race": 1}, {"id": "imp", "race": 1}, {"id": "wall", "race": 1})");
  int64_t uuid = 0;
  for (const char* unit : {"keep", "oda", "quill", "imp", "wall"}) *State.add_hero() = Card(++uuid, unit);
  Login();
  auto squadIn = [&](int map) {
    const BattleId battle{BattleType::RougeLike, map};
    const auto squad = PlayerData::Get().ModeFormation(battle);
    // Every card is offered and the answers are ignored: what the squad has saved shows which ones
    // the map lets in.
    for (int64_t card = 1; card <= uuid; ++card) squad->AddUnitFromArmy(card);
    squad->SaveAs(*PlaceOfSquad(battle));
    return PlaceOfSquad(battle)->Cards();
  };
  // Card 3, the second hero, finds no place here.
  EXPECT_THAT(squadIn(1), testing::ElementsAre(1, 2, 4, 5));
  EXPECT_THAT(squadIn(2), testing::ElementsAre(1, 4, 5)) << "soldiers only";
  EXPECT_THAT(squadIn(3), testing::ElementsAre(1, 2, 3)) << "heroes only";
}

TEST_F(FormationDataTest, AnArmyTakesWhatItHasAPlaceFor) {
  Write("td_unit_data",
        R"({"id": "hero", "unitType": "Hero", "race": 1}, {"id": "tower", "unitType": "Tower", "race": 1},
    {"id": "a", "race": 1}, {"id": "b", "race": 1}, {"id": "c", "race": 1}, {"id": "d", "race": 1}, {"id": "e", "race": 1})");
  Login();
  struct {
    int Places;
    bool ForceAdd;
    std::string Answers;
    size_t Soldiers;
    bool HasHero;
  } cases[] = {
      {4, false, "++++++-", 4, true}, {4, true, "+++++++", 6, false}, {5, false, "+++++++", 7, false}};
  // The units come as hero, tower and a to e. With four places e is refused, unless it is forced
  // in; then all seven are taken, and the army has no Hero but six entries in Soldiers.
  for (const auto& expected : cases) {
    PlayerArmy army(1, expected.Places);
    std::string answers;
    for (const UnitPrototype& unit : Units)
      answers += army.TryAddToArmy(std::make_shared<UnitInventoryItem>(&unit), expected.ForceAdd) ? '+' : '-';
    EXPECT_EQ(answers, expected.Answers);
    EXPECT_EQ(army.Soldiers.size(), expected.Soldiers);
    EXPECT_EQ(army.Hero != nullptr, expected.HasHero);
    EXPECT_TRUE(army.Tower);
  }
}

}  // namespace

}  // namespace game
