#pragma once

#include "data/Table.h"
#include "engine/draw/Atlas.h"
#include "engine/text/Language.h"
#include "testing/GameTest.h"

namespace game {

// Finds rows of the sample game that name something that is not there. A feature checks its own tables:
//   TEST_F(ContentTest, Shop) {
//     HasText(ShopItemDatas, &ShopItemPrototype::NameKey);
//     HasPicture(ShopItemDatas, &ShopItemPrototype::Icon);
//     Refers(ShopGroupDatas, &ShopGroupPrototype::ShopList, ShopListDatas);
//   }
class ContentTest : public GameTest {
 protected:
  ContentTest() { LoadSampleTables(); }

  // Each value of the field that is not empty or 0.
  template <class Row, class Key, class Base, class Field, class Condition>
  void CheckValues(const Table<Row, Key>& table, Field Base::*field, const char* problem, Condition isRight) {
    for (int row = 0; row < table.Size(); ++row)
      ForEach(table.At(row).*field, [&](const auto& value) {
        using Value = std::remove_cvref_t<decltype(value)>;
        bool isNone = !std::is_enum_v<Value> && value == Value();
        EXPECT_TRUE(isNone || isRight(value)) << table.Document << ", row " << row + 1 << ": "
                                              << testing::PrintToString(value) << " " << problem;
      });
  }

  // To a row of the other table.
  template <class Row, class Key, class Base, class Field, class Other, class OtherKey>
  void Refers(const Table<Row, Key>& table, Field Base::*field, const Table<Other, OtherKey>& other) {
    CheckValues(table, field, "points nowhere", [&](const OtherKey& key) { return other.Contains(key); });
  }
  template <class Row, class Key, class Base, class Field>
  void HasText(const Table<Row, Key>& table, Field Base::*field) {
    CheckValues(table, field, "has no text",
                [](const std::string& term) { return engine::Language::FindText(term); });
  }
  template <class Row, class Key, class Base, class Field>
  void HasPicture(const Table<Row, Key>& table, Field Base::*field) {
    CheckValues(table, field, "is no drawing",
                [](const std::string& name) { return engine::Atlas::WithDrawing(name); });
  }

  // Something that a player can be given: a kind of reward, and its row.
  static bool Exists(int rewardType, int id);

 private:
  template <class Value, class Function>
  static void ForEach(const Value& value, Function function) {
    function(value);
  }
  template <class Value, class Function>
  static void ForEach(const std::vector<Value>& values, Function function) {
    for (const Value& value : values) function(value);
  }
};

}  // namespace game
