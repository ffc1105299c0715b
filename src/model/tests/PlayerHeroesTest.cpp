/*
 * Checks what PlayerData makes of a player's cards and relics: the events it raises, the room in
 * the bag, the portrait, and the skills and prices that relics bring. What the server knows goes
 * into State and is read by Login(); later changes go straight to PlayerData. Listen() gathers
 * task events in Progress, so it has to be called before the steps whose events a test compares.
 */
#include "model/HeroData.h"
#include "model/Price.h"
#include "model/RelicData.h"
#include "model/RelicSuitData.h"
#include "model/TaskProgress.h"
#include "model/tests/CardsTest.h"
#include "settings/SettingUtil.h"
#include "settings/older/OlderSettingUtil.h"

namespace game {

namespace {

class PlayerHeroesTest : public CardsTest {
 protected:
  // What the tasks of a kind hear.
  void Listen(ETaskType type) {
    PlayerData::Get().OnUpdateTaskCount +=
        {engine::Nobody, [this, type](const TaskProgress& progress) {
           // Entries with a count of 0 are dropped. The two spaces after each entry are part of
           // the text the tests compare.
           if (progress.Type != type || progress.Count == 0) return;
           Progress += std::to_string(progress.Param1) + ": " + std::to_string(progress.Count) + "  ";
         }};
  }

  std::string Progress;
};

TEST_F(PlayerHeroesTest, CardsComeChangeAndGo) {
  *State.add_hero() = Card(1, "oda");
  State.add_heroid(1);
  PlayerData& player = Login();
  // Held to the end of the test: updates and the second login have to write into this same object.
  auto oda = player.GetPlayerHero(1);
  EXPECT_EQ(SettingUtil::GetFisrtNewAddHero("oda"), 0);
  int changes = 0;
  player.OnPlayerDataChanged(PlayerDataKey::Hero) +=
      {engine::Nobody, [&changes](PlayerDataKey) { ++changes; }};
  Listen(ETaskType::GetHero);

  player.UpdateHero(Card(1, "oda", 3));
  EXPECT_EQ(oda->Level, 3);
  player.UpdateHero(Card(2, "imp"));
  player.UpdateHero(Card(3, "imp"));
  EXPECT_EQ(changes, 3);
  // Each update ends with the number of cards under -1: 1, 2, 3. The second imp raises the count
  // under 4 to 2, while the one under 1 stays at 1.
  EXPECT_EQ(Progress, "1: 1  -1: 1  1: 1  4: 1  -1: 2  1: 1  4: 2  -1: 3  ");
  EXPECT_EQ(player.HasHeroIdList(), (std::vector{1, 3}));
  EXPECT_EQ(player.GetPlayerHerosByConfigID("imp").size(), 2);
  player.DeleteHarbinger(2);
  // Deleting a card that is already gone raises no event, so changes goes from 3 to 4 and not to
  // 5.
  player.DeleteHarbinger(2);
  EXPECT_EQ(changes, 4);
  EXPECT_EQ(player.HeroDic().Size(), 2);
  EXPECT_TRUE(Progress.ends_with("1: 1  4: 1  -1: 2  ")) << Progress;

  // At a later login the server's word counts.
  State.mutable_hero(0)->set_herolevel(2);
  *State.add_hero() = Card(4, "imp");
  Login();
  EXPECT_EQ(oda->Level, 2);
  // Card 3 was never in State, so the login removes it, just as it takes oda's level from 3 back
  // to 2.
  EXPECT_EQ(player.HeroDic().Keys(), (std::vector<int64_t>{1, 4}));

  ExpectError("harbingerData.Uuid <= 0");
  player.UpdateHero(Card(0, "oda"));
  ExpectError("harbingerData.configId <= 0");
  player.UpdateHero(Card(5, ""));
  EXPECT_EQ(player.HeroDic().Size(), 2);
}

TEST_F(PlayerHeroesTest, TheBagHoldsMoreForThosePayingForIt) {
  State.set_buycount(1);
  ::BuffInfo* larger = State.add_buffinfo();
  larger->set_buffid(9);
  larger->set_param(std::numeric_limits<int64_t>::max());
  Write("td_privilege_data", R"({"id": 9, "param": [10]})");
  PlayerData& player = Login();
  EXPECT_EQ(player.MaxBagCount(), 4 + 2 + 10);
  player.OnUpdateBuyCount(2);
  // The second purchase raises the limit from 16 to 18, so 17 cards leave room for one more.
  for (int uuid = 1; uuid <= 17; ++uuid) player.UpdateHero(Card(uuid, "imp"));
  EXPECT_TRUE(player.HasEnoughHeroBagCount(1));
  EXPECT_FALSE(player.HasEnoughHeroBagCount(2));
}

TEST_F(PlayerHeroesTest, ThePortraitIsTheChosenCardOrTheFirstHero) {
  PlayerData& player = Login();
  EXPECT_EQ(player.PlayerAvatarUUId(), 0);
  player.UpdateHero(Card(1, "keep"));
  player.UpdateHero(Card(2, "imp"));
  // The keep came first but is passed over as long as nobody chooses it.
  EXPECT_EQ(player.PlayerAvatarUUId(), 2);
  player.UpdateHero(Card(3, "oda"));
  EXPECT_EQ(player.PlayerAvatarUUId(), 3);
  OlderSettingUtil::SetPlayerAvatarHeroUUId("1");
  EXPECT_EQ(player.PlayerAvatarUUId(), 1);
  player.DeleteHarbinger(1);
  EXPECT_EQ(player.PlayerAvatarUUId(), 3);
}

class RelicsTest : public PlayerHeroesTest {
 protected:
  RelicsTest() {
    Write("td_relic_suit_data", R"({"id": 1, "suitnum": 2, "bronzeability": [5], "silverability": [6, 7]},
                                   {"id": 2, "suitnum": 1})");
    std::string rows;
    for (int stars = 1; stars <= 15; ++stars) {
      // Star 10 needs 10 * 10 = 100 pieces, star 11 starts over at 100 and star 15 needs 500.
      int pieces = stars <= 10 ? stars * 10 : (stars - 10) * 100;
      for (int place : {10100, 10200, 20100})
        rows += "{\"id\": " + std::to_string(place + stars) + ", \"piece\": " + std::to_string(pieces) + "},";
    }
    rows.pop_back();
    Write("td_relic_data", rows);
    Write("td_cost_data", R"({"id": "RelicReset", "currency": [1, 3], "cost": [50, 100]})");
  }

  static ::RelicInfo Relic(int suit, int place, int stars, int pieces, int newPieces = 0) {
    ::RelicInfo relic;
    relic.set_suitid(suit);
    relic.set_sequence(place);
    relic.set_quality(stars);
    relic.set_piece(pieces);
    relic.set_newpiece(newPieces);
    return relic;
  }
};

TEST_F(RelicsTest, ARelicRisesWithItsPieces) {
  // The cases below 10 stars go by Pieces, the others by NewPieces. To rise, the pieces must reach
  // the next star's full number, while Needs is the step between two stars: at 4 stars 50 are
  // wanted, and the step is 50 - 40 = 10. With no star left it is -1.
  struct {
    int Stars, Pieces, NewPieces;
    bool CanRise;
    int Needs;
  } cases[] = {
      {0, 9, 0, false, 10},      {0, 10, 0, true, 10},    {4, 49, 999, false, 10},  {4, 50, 0, true, 10},
      {10, 999, 99, false, 100}, {10, 0, 100, true, 100}, {14, 0, 499, false, 100}, {15, 999, 999, false, -1},
  };
  Login();
  for (const auto& expected : cases) {
    RelicData relic(1, 1);
    relic.UpdateRelicQuility(Relic(1, 1, expected.Stars, 0));
    // The 0 stars in this message must not undo the stars set just before.
    relic.UpdateRelicPiece(Relic(1, 1, 0, expected.Pieces, expected.NewPieces));
    EXPECT_EQ(relic.CanEvolution(), expected.CanRise) << expected.Stars << " stars";
    EXPECT_EQ(relic.EvolutionNeedPiece(), expected.Needs) << expected.Stars << " stars";
  }
}

TEST_F(RelicsTest, ASuitWakesWithItsLowestRelic) {
  *State.add_relic() = Relic(1, 1, 5, 50);
  *State.add_relic() = Relic(1, 2, 2, 20);
  PlayerData& player = Login();
  // The lowest relic has 2 stars, which wakes bronze (5) and silver (6, 7); the 5 stars of the
  // other add nothing.
  EXPECT_EQ(player.GetAllUnlockSkill(), (std::vector{5, 6, 7}));
  EXPECT_EQ(player.GetAllRelicCount(), 3);
  EXPECT_EQ(player.GetRelicTotalStar(), 7);
  Listen(ETaskType::ActivateGroupRelics);
  player.OnUpdateRelicSuitDataCount();
  EXPECT_EQ(Progress, "1: 1  2: 1  ");

  // A reward tells of pieces only.
  player.UpdateRelic(Relic(2, 1, 0, 7));
  player.UpdateRelic(Relic(1, 1, 0, 60));
  EXPECT_EQ(player.GetRelicTotalStar(), 7);
  // The relic of suit 2 has pieces but no star, so it counts here and not among the unlocked.
  EXPECT_EQ(player.GetAllUnlockAndLockRelicCount(), 3);
  EXPECT_EQ(player.GetAllUnlockRelicCount(), 2);

  EXPECT_EQ(player.GetRelicResetCost().Amount, 50);
  player.RelicResetCount = 7;
  EXPECT_EQ(player.GetRelicResetCost().Amount, 100) << "the last price stays";
}

}  // namespace

}  // namespace game
