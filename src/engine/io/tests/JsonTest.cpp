/*
 * Tests Json by parsing short texts, reading them with conversions, changing them and comparing
 * what Write gives back. Several tests rest on two properties: a Json is a handle, so copies share
 * one value, and members keep the order in which they were added. Random numbers with a fixed seed
 * cover the round trip of numbers more widely than the written examples.
 */
#include "engine/io/Json.h"

#include <random>

#include "engine/testing/EngineTest.h"

namespace engine {

using testing::ElementsAre;

TEST(JsonTest, ReadsTheRowsOfATable) {
  Json table = Json::Parse(R"({"td_item_data": [
    {"id": 7, "name": "axe", "price": "12", "steps": [0.5, "1.5", 2], "from": [{"id": 3}, {"id": 4}]},
    {"id": 8, "price": null, "name": 450, "from": "nowhere"},
    {"name": "Schwert \u00e4\ud83d\ude00 \"x\"\n", "id": 2.5}
  ], "other": true})");

  // ListOf makes one of these from each element, through the constructor that takes a Json.
  struct Source {
    explicit Source(const Json& json) : Id(json.Int("id")) {}
    int Id;
  };
  Json rows = table["td_item_data"];
  ASSERT_EQ(rows.Size(), 3);
  EXPECT_EQ(rows.At(0).Int("price", 1), 12);
  EXPECT_THAT(rows.At(0).Floats("steps"), ElementsAre(0.5f, 1.5f, 2.f));
  // Halves go to the even neighbour: 0.5 becomes 0, while "1.5" becomes 2. Texts that hold a
  // number are converted as well.
  EXPECT_THAT(rows.At(0).Ints("steps"), ElementsAre(0, 2, 2));
  EXPECT_EQ(rows.At(0).ListOf<Source>("from").back().Id, 4);
  // A member that is null reads as 0 or as an empty text. The default is used only when the member
  // is absent, as "price" is in the third row.
  EXPECT_EQ(rows.At(1).Int("price", 1), 0);
  EXPECT_EQ(rows.At(1).Text("price", "none"), "");
  EXPECT_EQ(rows.At(1).Text("name"), "450");
  // A text where a list is wanted counts as an empty list here; StrictList is the reading that
  // throws.
  EXPECT_TRUE(rows.At(1).ListOf<Source>("from").empty());
  EXPECT_EQ(rows.At(1).Text("from"), "nowhere");
  EXPECT_EQ(rows.At(2).Text("name"), "Schwert ä😀 \"x\"\n");
  EXPECT_EQ(rows.At(2).Int("price", 1), 1);
  EXPECT_EQ(rows.At(2).Text("icon", "question"), "question");

  int ids = 0;
  for (Json row : rows) ids += row.Int("id");
  // The last id is 2.5, which rounds to the even 2.
  EXPECT_EQ(ids, 7 + 8 + 2);
  // The exception tells the two failures apart: a list can't become a number at all, while "axe"
  // is a text that might have held one.
  EXPECT_THROW(rows.At(0).Int("from"), InvalidCast);
  EXPECT_THROW(rows.At(0).Int("name"), NumberFormatError);
  EXPECT_THROW(rows.At(3), OutOfRange);
}

TEST(JsonTest, NumbersAreExact) {
  Json numbers = Json::Parse(
      "[9223372036854775807, -9223372036854775808, 0.5, 1.5, 2147483647.4, 2147483647.5, 1e3, 1.50, 0.1]");
  EXPECT_EQ(numbers.At(0).AsLong(), INT64_MAX);
  EXPECT_EQ(numbers.At(1).AsLong(), INT64_MIN);
  EXPECT_EQ(numbers.At(0).AsText(), "9223372036854775807");
  EXPECT_THROW(numbers.At(0).AsInt(), Overflow);
  EXPECT_EQ(numbers.At(2).AsInt(), 0);
  EXPECT_EQ(numbers.At(3).AsInt(), 2);
  // Rounding comes before the range check: 2147483647.4 goes down to the largest int, and
  // 2147483647.5 goes up to 2147483648, which no longer fits.
  EXPECT_EQ(numbers.At(4).AsInt(), INT32_MAX);
  EXPECT_THROW(numbers.At(5).AsInt(), Overflow);
  EXPECT_EQ(numbers.At(6).AsText(), "1000");
  EXPECT_EQ(numbers.At(7).AsText(), "1.5");
  EXPECT_EQ(numbers.At(8).AsDouble(), 0.1);
  // A float is written with the digits a float needs. Widened to double first, it would come out
  // as 0.10000000149011612.
  EXPECT_EQ(Json(0.1f).Write(), "0.1");
  // JSON has no way to write infinity.
  EXPECT_EQ(Json(std::numeric_limits<double>::infinity()).Write(), "null");
  EXPECT_THROW(Json(UINT64_MAX), Overflow);

  std::mt19937_64 random(7);
  for (int i = 0; i < 20000; ++i) {
    // Random bits instead of random values, so that very small and very large exponents turn up as
    // well.
    auto single = std::bit_cast<float>(static_cast<uint32_t>(random()));
    auto whole = static_cast<int64_t>(random());
    double real = std::bit_cast<double>(random()), shortReal = static_cast<double>(whole % 1000000) / 1000;
    // Infinities and NaN are skipped, since they can't be written as JSON numbers.
    if (!std::isfinite(single) || !std::isfinite(real)) continue;
    Json read = Json::Parse(Json::NewList({single, real, shortReal, whole}).Write());
    ASSERT_EQ(read.At(0).AsFloat(), single);
    ASSERT_EQ(read.At(1).AsDouble(), real);
    ASSERT_EQ(read.At(2).AsDouble(), shortReal);
    ASSERT_EQ(read.At(3).AsLong(), whole);
  }
}

TEST(JsonTest, RowsMayDifferInTheirMembers) {
  // Rows share their list of names, which must not show: not in the order, nor in what is absent.
  const char* text =
      R"([{"a":1,"b":2,"d":4},{"a":1,"b":2,"c":3,"d":4},{"a":1,"d":4},{"d":4,"a":1},{},{"a":1,"b":2,"e":5},)"
      R"({"a":1,"a ":2},{"a":{"a":{"a":1,"b":2},"c":3},"b":4},{"b":2},{"a":1,"z":0,"y":0,"x":0,"b":2}])";
  Json rows = Json::Parse(text);
  EXPECT_EQ(rows.Write(), text);
  EXPECT_FALSE(rows.At(0).Has("c"));
  EXPECT_FALSE(rows.At(2).Has("b"));
  EXPECT_EQ(rows.At(2).Size(), 2);
  EXPECT_EQ(rows.At(1).Int("c"), 3);
  EXPECT_EQ(rows.At(3).Int("a"), 1);
  // A repeated name keeps its first place but takes the last value.
  EXPECT_EQ(Json::Parse(R"({"a":1,"b":2,"a":3})").Write(), R"({"a":3,"b":2})");

  // The new name goes to the end of this row only. The next row, which has "c" in third place,
  // must keep its own order.
  rows.At(0).Set("c", 9);
  EXPECT_EQ(rows.At(0).Write(), R"({"a":1,"b":2,"d":4,"c":9})");
  EXPECT_EQ(rows.At(1).Write(), R"({"a":1,"b":2,"c":3,"d":4})");

  Json words = Json::NewObject();
  // Names this much alike, 5000 in one object, must each still lead to their own value after
  // writing and parsing.
  for (int i = 0; i < 5000; ++i) words.Set("a_long_enough_word_" + std::to_string(i) + "_text", i);
  words = Json::Parse(words.Write());
  for (int i = 0; i < 5000; ++i) ASSERT_EQ(words.Int("a_long_enough_word_" + std::to_string(i) + "_text"), i);
}

TEST(JsonTest, EveryHolderSeesAChange) {
  Json hero = Json::Parse(R"({"id": 7, "gear": [1]})");
  Json army;
  {
    Json heroes = Json::NewList({hero});
    army = Json::NewObject({{"heroes", heroes}, {"name", "first"}, {"none", Json()}});
    hero.Set("army", army["name"]);
  }
  // The list called heroes is gone by now, but army still holds it, and the hero in it is the same
  // object as this one. So changes made through hero must show in what army writes.
  hero["gear"].Add(2);
  hero.Set("level", 3.5f);
  hero.Set("id", 8);
  EXPECT_EQ(army.Write(),
            R"({"heroes":[{"id":8,"gear":[1,2],"army":"first","level":3.5}],"name":"first","none":null})");
  // Remove tells whether the member was there, so the second call returns false.
  EXPECT_TRUE(hero.Remove("id"));
  EXPECT_FALSE(hero.Remove("id"));
  hero.Set(std::string("id"), 9);
  // This only lets go of the handle; the object lives on in army. Its id now comes last, because
  // it was removed and then set again.
  hero = Json();
  EXPECT_EQ(army["heroes"].At(0).Write(), R"({"gear":[1,2],"army":"first","level":3.5,"id":9})");

  // Rows that move from one list of a document to another, as patches do it.
  Json store = Json::Parse(R"({"sheet": [{"id": 1}, {"id": 2}]})");
  // The new list shares the row with the old one, so the row survives when Set drops the old list
  // from the store.
  Json kept = Json::NewList();
  for (Json row : store["sheet"])
    if (row.Int("id") == 2) kept.Add(row);
  store.Set("sheet", kept);
  EXPECT_EQ(store.Write(), R"({"sheet":[{"id":2}]})");

  EXPECT_THROW(kept.Set("a", 1), InvalidOperation);
  EXPECT_THROW(store.Add(1), InvalidOperation);
  // The store now contains itself. Write has to notice and throw, or it would never come to an
  // end.
  store.Set("store", store);
  EXPECT_THROW(store.Write(), InvalidOperation);
}

TEST(JsonTest, RefusesBadText) {
  for (const char* text : {"",      " ",          "{",    "[1,]",  "{\"a\":1,}", "{\"a\" 1}", "{a:1}",
                           "[1 2]", "[01]",       "[1.]", "[.5]",  "[-]",        "[1e]",      "[1e999]",
                           "[+1]",  "nul",        "tru",  "\"abc", "\"a\nb\"",   "\"\\x\"",   "\"\\u12g4\"",
                           "[1]]",  "{\"a\":1}x", "'a'",  "\"\\",  "\"\\u",      "[\"a\"",    "{\"a\""}) {
    EXPECT_THROW(Json::Parse(text), JsonError) << text;
    EXPECT_EQ(Json::ParseOrEmpty(text).Write(), "{}") << text;
  }
  // A sound text that isn't an object gives the empty object too, so callers can read members
  // without asking first.
  EXPECT_EQ(Json::ParseOrEmpty("[1]").Write(), "{}");
  // A byte order mark and blanks around the value are skipped.
  EXPECT_EQ(Json::Parse("\xEF\xBB\xBF [1] ").Write(), "[1]");
  // The first half of a surrogate pair without its second becomes U+FFFD, which is EF BF BD in
  // UTF-8. The blank and the escaped A after it must not be swallowed.
  EXPECT_EQ(Json::Parse("\"\\ud83d \\u0041\"").AsText(), "\xEF\xBF\xBD A");
  // Lists may nest 100 deep; one level more is refused.
  EXPECT_NO_THROW(Json::Parse(std::string(100, '[') + std::string(100, ']')));
  EXPECT_THROW(Json::Parse(std::string(101, '[') + std::string(101, ']')), JsonError);
  try {
    Json::Parse("{\n\"a\": 1\n\"b\": 2}");
    FAIL();
  } catch (const JsonError& error) {
    EXPECT_EQ(error.Message(), "line 3: ',' or '}' is expected");
  }
}

TEST(JsonTest, StrictReadsRefuseAnotherKind) {
  Json stage = Json::Parse(R"({"offset": {"x": 1}, "layers": [], "scale": 3})");
  EXPECT_EQ(stage.StrictObject("offset").Int("x"), 1);
  // An absent member is no error even in a strict read; it gives a Json that tests as false.
  EXPECT_FALSE(stage.StrictObject("absent"));
  EXPECT_EQ(stage.StrictList("layers").Size(), 0);
  EXPECT_THROW(stage.StrictObject("scale"), InvalidCast);
  EXPECT_THROW(stage.StrictList("offset"), InvalidCast);
}

TEST(JsonTest, WritesIndentedText) {
  Json json = Json::Parse(R"({"a":[1,{"b":null}],"c":{},"d":[],"e":"\u0001\t\\/"})");
  // Empty objects and lists stay on one line. Control characters are written escaped, while a
  // slash needs no backslash.
  EXPECT_EQ(json.WriteIndented(), R"({
  "a": [
    1,
    {
      "b": null
    }
  ],
  "c": {},
  "d": [],
  "e": "\u0001\t\\/"
})");
  EXPECT_EQ(Json::Parse(json.WriteIndented()).Write(), json.Write());
}

}  // namespace engine
