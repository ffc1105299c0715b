/*
 * Tests which units a filter text lets through when one is drawn at random, and how a reward pool
 * turns such a draw into a fixed reward. The fixture writes a small unit table whose rows differ
 * in race, quality, weight and star unlock. Picked repeats a draw and returns the set of results
 * as text, so the table of cases can compare strings. The reward test uses a filter with one
 * possible result and needs no repetition.
 */
#include "features/oldmaps/UnitCardUtils.h"

#include "battle/sim/UnitPrototype.h"
#include "data/RewardPoolPrototype.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "model/UnitInventory.h"
#include "model/tests/CardsTest.h"

namespace game {

namespace {

class UnitCardUtilsTest : public CardsTest {
 protected:
  UnitCardUtilsTest() {
    // The rows cover the reasons to be left out: idol has no randomBuyWeight, lich has a
    // starUnlock of 4, and golem2 is a rarity 2 form of golem that the player doesn't own yet.
    Write("td_unit_data", R"(
      {"id": "golem", "race": "robot", "qualityLevel": "Epic", "randomBuyWeight": 1},
      {"id": "golem2", "baseUnit": "golem", "rarity": 2, "race": "robot", "qualityLevel": "Epic", "randomBuyWeight": 1},
      {"id": "ghoul", "race": "undead", "qualityLevel": "Rare", "randomBuyWeight": 1},
      {"id": "lich", "race": "undead", "qualityLevel": "Common", "randomBuyWeight": 1, "starUnlock": 4},
      {"id": "idol", "race": "jade", "qualityLevel": "Common"},
      {"id": "oda", "race": "human", "randomBuyWeight": 1})");
  }

  // All that may come.
  static std::string Picked(const std::string& filters,
                            const std::vector<const UnitPrototype*>& excludes = {}) {
    std::set<std::string> ids;
    // With two equally likely units, fifty draws miss a given one with a chance of 1 in 2^50. The
    // set drops duplicates and sorts, so expected texts are alphabetical, with a space after each
    // id.
    for (int i = 0; i < 50; ++i) {
      const UnitPrototype* unit = UnitCardUtils::PickUnit(StringUtils::ParseKeyValues(filters), excludes);
      ids.insert(unit ? unit->Id : "none");
    }
    std::string text;
    for (const std::string& id : ids) text += id + " ";
    return text;
  }
};

TEST_F(UnitCardUtilsTest, DrawsWhatTheFiltersAskFor) {
  Login();
  // Keys and races match in either case, and commas separate alternatives. Without a stardelta
  // filter lich stays out; "0^0,4^2" brings it in and drops ghoul, which has no starUnlock.
  struct {
    const char *Filters, *Units;
  } cases[] = {
      {"", "ghoul golem "},
      {"id=*", "ghoul golem "},
      {"race=!robot", "ghoul "},
      {"Race=robot,UNDEAD&quality=+Mascot,Rare", "ghoul "},
      {"race=undead&stardelta=*", "ghoul lich "},
      {"stardelta=0^0,4^2", "lich "},
      {"stardelta=1-4", "lich "},
      {"rarity=1-3", "none "},
      {"race=human", "none "},  // not a race of the older game
  };
  for (const auto& expected : cases) EXPECT_EQ(Picked(expected.Filters), expected.Units) << expected.Filters;
  // Excluding golem2 removes golem as well, because golem is its baseUnit.
  EXPECT_EQ(Picked("", {Units.Find("golem2")}), "ghoul ");

  // The same filter gave "none" above; owning golem2 is what makes it eligible.
  PlayerData::Get().Record<UnitInventory>().AddUnit(
      std::make_shared<UnitInventoryItem>(Units.Find("golem2")));
  EXPECT_EQ(Picked("rarity=1-3"), "golem2 ");
}

TEST_F(UnitCardUtilsTest, ARewardIsDrawnOnceAndKept) {
  Login();
  RewardPoolPrototype pool;
  pool.RewardAmounts = {5};
  pool.RewardTypes = {"unit"};
  pool.Args = {"race=undead"};
  RewardPoolInfo reward(&pool);
  EXPECT_FALSE(reward.Valid());
  reward.PrepareReward(1);
  EXPECT_TRUE(reward.Valid());
  EXPECT_EQ(reward.RewardAmount, 5);
  // Of the two undead units lich is held back by its starUnlock, so ghoul is certain.
  EXPECT_EQ(reward.GetRewardUnit(), Units.Find("ghoul"));
  EXPECT_EQ(reward.ToJson().Write(), R"({"poolId":"","idx":0,"lvl":1,"typ":"unit","arg":"ghoul","amt":5})");
  // The exclusion takes away the one candidate, so the new draw at level 2 ends with null.
  reward.UnitExcludes = {Units.Find("ghoul")};
  reward.ResetLevel(2);
  EXPECT_FALSE(reward.GetRewardUnit());  // and the tables lack the one that stands in
  EXPECT_TRUE(RewardPoolInfo::FromJsonArray(RewardPoolInfo::ToJsonArray({nullptr})).empty());
}

}  // namespace

}  // namespace game
