/*
 * Tests structs that fill themselves from a Json object. Each field calls Read with a name in its
 * initialiser, and ReadRow or ReadRows supplies the object while the struct is being constructed.
 * The tests cover conversions, defaults, nested rows and what is left behind by a reading that
 * throws.
 */
#include "engine/io/Row.h"

#include "engine/testing/EngineTest.h"

namespace engine {
namespace {

// Iron is 2 and Silver 3, counting on from Tin. A value may be given by name, as a number or as a
// number in a text.
ENUM(Metal, Tin = 1, Iron, Silver);

struct Coin : Row {
  Metal Kind = Read("kind", Metal::Tin);
  int Count = Read("count", 1);
};

struct Purse : Row {
  std::string Id = Read("id");
  // Has no default, and an object without it is refused, unlike one without "id" or "weight".
  Metal Clasp = Read("clasp");
  std::string Owner = Read("owner", "nobody");
  float Weight = Read("weight");
  bool IsOpen = Read("open", true);
  std::vector<Coin> Coins = Read("coins");
  Coin Lucky = Read("lucky");
  std::shared_ptr<Coin> Lost = Read("lost");
  std::vector<Metal> Metals = Read("metals");
  std::vector<std::string> Notes = Read("notes");
  // Computed from the fields above it. Members are initialised in the order of their declaration,
  // so this has to stay below Lucky and Coins. In the first purse it is 3 * 10 + 3 = 33.
  int Worth = Lucky.Count * 10 + static_cast<int>(Coins.size());
};

TEST(RowTest, FieldsComeFromTheObjectOrHaveTheirDefaults) {
  Json list = Json::Parse(R"([
    {"id": 7, "clasp": "Iron", "weight": "1.5", "open": 0, "lucky": {"count": 3}, "metals": ["Tin", "3"],
     "coins": [{"kind": "Silver"}, {"count": 2}, {"kind": "2", "count": "12"}], "notes": ["a", 2]},
    {"clasp": 2, "lost": {}, "unknown": []}])");
  std::vector<Purse> purses = ReadRows<Purse>(list);
  ASSERT_EQ(purses.size(), 2);

  const Purse& full = purses[0];
  EXPECT_EQ(full.Id, "7");
  EXPECT_EQ(full.Clasp, Metal::Iron);
  EXPECT_EQ(full.Owner, "nobody");
  EXPECT_EQ(full.Weight, 1.5f);
  EXPECT_FALSE(full.IsOpen);
  ASSERT_EQ(full.Coins.size(), 3);
  EXPECT_EQ(full.Coins[0].Kind, Metal::Silver);
  EXPECT_EQ(full.Coins[0].Count, 1);
  EXPECT_EQ(full.Coins[2].Count, 12);
  EXPECT_EQ(full.Metals, (std::vector{Metal::Tin, Metal::Silver}));
  EXPECT_EQ(full.Notes, (std::vector<std::string>{"a", "2"}));
  EXPECT_EQ(full.Worth, 33);
  // A shared_ptr stays null when the member is absent, while the empty object in the second purse
  // gives a Coin with its defaults.
  EXPECT_FALSE(full.Lost);

  const Purse& bare = purses[1];
  EXPECT_EQ(bare.Id, "");
  EXPECT_TRUE(bare.IsOpen);
  EXPECT_TRUE(bare.Coins.empty());
  EXPECT_EQ(bare.Lucky.Count, 1);
  ASSERT_TRUE(bare.Lost);
  EXPECT_EQ(bare.Lost->Kind, Metal::Tin);
}

TEST(RowTest, ARowCanBeMadeWithoutAnObject) {
  // With no reading under way, each Read gives its default or an empty value, even for the clasp.
  Purse purse;
  EXPECT_EQ(purse.Owner, "nobody");
  EXPECT_EQ(purse.Lucky.Count, 1);
  EXPECT_TRUE(ReadRows<Purse>(Json()).empty());
}

TEST(RowTest, WrongValuesThrowAndLeaveTheNextReadingAlone) {
  for (const char* damaged :
       {R"({"clasp": "Gold"})", R"({"id": "no clasp"})", R"({"clasp": "Tin", "weight": []})",
        R"({"clasp": "Tin", "coins": [{"count": 5000000000}]})", R"({"clasp": "Tin", "coins": [1]})", "[4]"})
    EXPECT_THROW(ReadRows<Purse>(Json::Parse(damaged)), Exception) << damaged;
  // The exceptions above left constructors half way, some of them inside a nested Coin. The next
  // reading must see its own object and nothing of those.
  EXPECT_EQ(ReadRow<Purse>(Json::Parse(R"({"clasp": "Tin", "id": "good"})")).Id, "good");
}

}  // namespace
}  // namespace engine
