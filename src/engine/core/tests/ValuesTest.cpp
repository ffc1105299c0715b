/*
 * Checks the small value types: enum tables, number conversion, ordered maps, random numbers,
 * curves and gradients. Most tests aim at the edges, such as NaN, infinities, the ends of the
 * integer ranges, empty containers and equal keys. Where two objects should behave alike, both are
 * run side by side and compared at each step.
 */
#include "engine/core/Curve.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Exceptions.h"
#include "engine/core/Numbers.h"
#include "engine/core/OrderedMap.h"
#include "engine/core/Random.h"

namespace engine {

namespace {

using testing::ElementsAre;
using testing::Pair;

constexpr float Infinity = std::numeric_limits<float>::infinity();
constexpr float NaN = std::numeric_limits<float>::quiet_NaN();

// Mixes the forms a list may take, with comments and a comma at the end. Info follows 0x10 and so
// is 17, which leaves 18 without a name.
ENUM(Level, NAMED(None, "NULL"), NAMED(Debug, "DEBUG") = 0x10, Info /* plain */, Far = -5,
     Same = Debug,  // another name
     Last = 900, );

struct Owner {
  INNER_ENUM(Part, Head, Tail = 3);
};

TEST(EnumTableTest, NamesAndValuesFindEachOther) {
  EXPECT_EQ(NameOf(Level::None), "NULL");
  // Of two names for one value the first in the list is told, but either can be parsed.
  EXPECT_EQ(NameOf(Level::Same), "DEBUG");
  EXPECT_EQ(NameOf(static_cast<Level>(18)), "18");
  EXPECT_FALSE(IsDefined(static_cast<Level>(18)));
  EXPECT_EQ(ParseEnum<Level>("Same"), Level::Debug);
  EXPECT_EQ(ParseEnum<Level>(" 18 "), static_cast<Level>(18));
  EXPECT_EQ(FindEnum<Level>("info"), std::nullopt);
  EXPECT_EQ(FindEnum<Level>("info", Case::Ignored), Level::Info);
  EXPECT_THROW(ParseEnum<Level>(""), ArgumentError);
  // Sorted by value, not as listed, and a value with two names comes twice.
  EXPECT_THAT(ValuesOf<Level>(),
              ElementsAre(Level::Far, Level::None, Level::Debug, Level::Debug, Level::Info, Level::Last));
  EXPECT_EQ(NameOf(Owner::Part::Tail), "Tail");
}

TEST(EnumTableTest, AValueThatCannotBeReadIsReported) {
  EXPECT_THROW(EnumTable("Flags", "A = 1 << 3"), InvalidOperation);
}

TEST(NumbersTest, RoundingAndNarrowing) {
  // Halves go to the even neighbour, unlike in the text formats: 2.5 gives 2 and -3.5 gives -4.
  EXPECT_EQ(RoundToInt(2.5), 2);
  EXPECT_EQ(RoundToInt(-3.5), -4);
  EXPECT_EQ(Round(0.125, 2), 0.12);
  EXPECT_EQ(TruncateToInt(-1.9), -1);
  EXPECT_EQ(CeilToInt(1.1), 2);
  // Rounding never throws: NaN becomes 0, and what is too large stops at the end of the range.
  // Narrow throws instead.
  EXPECT_EQ(RoundToInt(NaN), 0);
  EXPECT_EQ(TruncateToInt(1e20), std::numeric_limits<int32_t>::max());
  EXPECT_EQ(RoundToLong(-Infinity), std::numeric_limits<int64_t>::min());
  EXPECT_EQ(Clamp(NaN, -1, 1), 0);

  EXPECT_EQ(Narrow<int32_t>(-5L), -5);
  EXPECT_EQ(Narrow<int32_t>(-2147483648.0), std::numeric_limits<int32_t>::min());
  EXPECT_THROW(Narrow<int32_t>(2147483648L), Overflow);
  EXPECT_THROW(Narrow<uint32_t>(-1), Overflow);
  // As a float the largest int32_t rounds up to this very number, so comparing with it by `<=`
  // would let the value through.
  EXPECT_THROW(Narrow<int32_t>(2147483648.f), Overflow);
  EXPECT_THROW(Narrow<int64_t>(NaN), Overflow);

  // Milliseconds are cut to whole seconds: 4999 left gives 4.
  EXPECT_EQ(SecondsLeft(5999, 1000), 4);
  EXPECT_EQ(SecondsLeft(1000, 5999), 0);
  // The difference doesn't fit into 64 bits and still has to end at the largest result.
  EXPECT_EQ(SecondsLeft(std::numeric_limits<int64_t>::max(), -1), std::numeric_limits<int32_t>::max());
}

TEST(OrderedMapTest, KeepsTheOrderOfFirstAdding) {
  OrderedMap<std::string, int> map{{"b", 1}, {"a", 2}, {"c", 3}};
  // A key that is there keeps its place when set. Only removing and adding it again moves it to
  // the end.
  map.Set("b", 10);
  EXPECT_THAT(map, ElementsAre(Pair("b", 10), Pair("a", 2), Pair("c", 3)));
  EXPECT_TRUE(map.Remove("b"));
  EXPECT_FALSE(map.Remove("b"));
  map["b"] = 4;
  EXPECT_THAT(map.Keys(), ElementsAre("a", "c", "b"));
  EXPECT_THROW(map.Add("a", 1), DuplicateKey);
  EXPECT_FALSE(map.TryAdd("a", 1));
  EXPECT_THROW(map.At("x"), MissingKey);
  EXPECT_EQ(map.ValueOr("x", 7), 7);

  // The loop runs over a snapshot because the map itself changes under it.
  for (const auto& [key, value] : map.Snapshot()) map.Remove(key);
  EXPECT_TRUE(map.IsEmpty());
  EXPECT_THAT(map, ElementsAre());
}

TEST(OrderedMapTest, ManyKeysAndCopies) {
  OrderedMap<std::pair<int, int>, int> map;
  // Multiples of 1024 agree in their ten lowest bits, which is hard on a table that picks its
  // slots by those.
  for (int i = 0; i < 5000; ++i) map.Add({i * 1024, i % 7}, i);
  // This reference has to outlive the removal of other keys, and moving the map takes the value
  // along without changing its address.
  int& kept = map.At({1024, 1});
  for (int i = 0; i < 5000; i += 2) map.Remove({i * 1024, i % 7});
  auto copy = map;
  copy.Set({1024, 1}, -1);
  EXPECT_EQ(kept, 1);
  EXPECT_EQ(map.Size(), 2500);
  auto moved = std::move(map);
  EXPECT_EQ(&moved.At({1024, 1}), &kept);
  EXPECT_EQ(moved.Find({2048, 2}), nullptr);
  EXPECT_TRUE(map.IsEmpty());
  map.Add({1, 1}, 5);  // a map that was moved away can be filled again
  EXPECT_EQ(map.At({1, 1}), 5);
  moved = copy;
  EXPECT_EQ(moved.begin()->second, -1);
}

// Equality and hash both leave out the comment. They must agree, or equal keys would not find each
// other.
struct Uuid {
  int64_t Value;
  std::string Comment;
  bool operator==(const Uuid& other) const { return Value == other.Value; }
  size_t Hash() const { return static_cast<size_t>(Value); }
};

TEST(OrderedMapTest, RecordsDecideWhatIsEqual) {
  OrderedMap<Uuid, int> map;
  map.Set({5, "old"}, 1);
  map.Set({5, "new"}, 2);
  EXPECT_EQ(map.Size(), 1);
  EXPECT_EQ(map.At({5, ""}), 2);
}

TEST(RandomTest, StaysInItsRangeAndRepeatsItself) {
  Random random(7), same(7);
  std::set<int> seen;
  for (int i = 0; i < 1000; ++i) {
    // The upper bound is excluded, so 3 is never seen.
    int value = random.Next(-2, 3);
    EXPECT_EQ(value, same.Next(-2, 3));
    seen.insert(value);
    float factor = random.NextFloat();
    EXPECT_TRUE(factor >= 0 && factor < 1);
    EXPECT_EQ(factor, same.NextFloat());
    EXPECT_EQ(random.Range(0.1f, 0.1f), 0.1f);
    // The empty range above uses up a random number too. This draw keeps both generators in step.
    same.Range(0, 1);
  }
  EXPECT_THAT(seen, ElementsAre(-2, -1, 0, 1, 2));
  EXPECT_EQ(random.Next(3, 3), 3);
  // The width of this range, 4294967295, doesn't fit into an int.
  int wide = random.Next(std::numeric_limits<int>::min(), std::numeric_limits<int>::max());
  EXPECT_LT(wide, std::numeric_limits<int>::max());
}

TEST(CurveTest, IsSmoothBetweenItsKeysAndWrapsOutside) {
  EXPECT_EQ(Curve().Evaluate(3), 0);
  // The keys are given in the wrong order and must be sorted by time. They form a line of slope 1
  // from (1, 0) to (3, 2).
  Curve line({{3, 2, 1, 1}, {1, 0, 1, 1}});
  EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 0.5f);
  // With flat tangents the curve is 3t² - 2t³, which at 0.25 is 0.1875 - 0.03125.
  EXPECT_FLOAT_EQ(Curve({{0, 0}, {1, 1}}).Evaluate(0.25f), 0.15625f);

  struct Row {
    WrapMode Mode;
    float Before, After;  // at 0.5 and 5.5
  };
  // The keys span 2. Loop moves 0.5 to 2.5 and 5.5 to 1.5, while PingPong mirrors 0.5 to 1.5 and
  // brings 5.5 there as well.
  const Row rows[] = {{WrapMode::Default, 0, 2},
                      {WrapMode::Clamp, 0, 2},
                      {WrapMode::Loop, 1.5f, 0.5f},
                      {WrapMode::PingPong, 0.5f, 0.5f},
                      {WrapMode::ClampForever, 0, 2}};
  for (const Row& row : rows) {
    line.Before = line.After = row.Mode;
    EXPECT_FLOAT_EQ(line.Evaluate(0.5f), row.Before) << NameOf(row.Mode);
    EXPECT_FLOAT_EQ(line.Evaluate(5.5f), row.After) << NameOf(row.Mode);
  }
}

TEST(CurveTest, AnInfiniteTangentHoldsTheEarlierValue) {
  for (float tangent : {Infinity, -Infinity, NaN}) {
    // The odd tangent leaves the first key and enters the last, so one on either side of a stretch
    // is enough to make it a step.
    Curve steps({{0, 1, 0, tangent}, {1, 2, 0, 0}, {2, 3, tangent, 0}});
    EXPECT_EQ(steps.Evaluate(0.99f), 1);
    EXPECT_EQ(steps.Evaluate(1), 2);
    EXPECT_EQ(steps.Evaluate(1.99f), 2);
    EXPECT_EQ(steps.Evaluate(2), 3);
  }
}

TEST(CurveTest, GradientsMixColorAndAlphaApart) {
  EXPECT_EQ(Gradient().Evaluate(0.5f), Color());
  // The color keys are out of order, and alpha has times of its own: it is 0 up to 0.5 and half
  // way at 0.75.
  Gradient gradient({{1, Color(0, 0, 0)}, {0, Color(1, 0, 0)}}, {{0.5f, 0}, {1, 1}});
  EXPECT_EQ(gradient.Evaluate(0.25f), Color(0.75f, 0, 0, 0));
  EXPECT_EQ(gradient.Evaluate(0.75f), Color(0.25f, 0, 0, 0.5f));
  EXPECT_EQ(gradient.Evaluate(7), Color(0, 0, 0, 1));
}

}  // namespace

}  // namespace engine
