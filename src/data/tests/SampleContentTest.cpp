#include <filesystem>

#include "battle/actions/EnemyAiPrototype.h"
#include "battle/sim/AbilityPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/CostPrototype.h"
#include "data/DataTableManager.h"
#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "data/RewardPrototype.h"
#include "engine/io/Files.h"
#include "features/battleprep/HintPool.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/campaign/MainStoryPrototype.h"
#include "features/cards/RacePrototype.h"
#include "features/cards/UnitSkillPrototype.h"
#include "startup/GameManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

using engine::Files;
using engine::Json;

const std::string Content = "sample/content/";

// Finds rows of the sample game that name something that is not there.
class SampleContentTest : public GameTest {
 protected:
  SampleContentTest() { LoadSampleTables(); }

  // Each value of the field that is not empty or 0 must be a key of the other table.
  template <class Row, class Key, class Base, class Field, class Other, class OtherKey>
  void Check(const Table<Row, Key>& table, Field Base::*field, const Table<Other, OtherKey>& other,
             const char* where) {
    CheckRows(table, field, where, [&](const OtherKey& key) { return other.Contains(key); });
  }
  template <class Row, class Key, class Base, class Field>
  void Check(const Table<Row, Key>& table, Field Base::*field, const Json& texts, const char* where) {
    CheckRows(table, field, where, [&](const std::string& term) { return texts.Has(term); });
  }

  bool Exists(int rewardType, int id) const {
    switch (rewardType) {
      case 1:
        return Tables.ResourceDatas.Contains(id);
      case 2:
        return Tables.ItemDatas.Contains(id);
      case 4:
        return Tables.FindUnitPrototypeByIntBaseUnitId(id);
      default:
        return rewardType > 0;
    }
  }

  const DataTableManager& Tables = *GameManager::DataTableManager();
  const Json Texts = AllIn(Content + "resources/Languages/English");
  // Those of GameManager::GetText.
  const Json OlderTexts =
      Json::Parse(Files::Read(Content + "resources/GameData/qm_loc_data_en.json"))["Localization"];

 private:
  static Json AllIn(const std::string& folder) {
    Json all = Json::NewObject();
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
      Json texts = Json::Parse(Files::Read(file.path()));
      for (const auto& [term, text] : texts.Members()) all.Set(term, text);
    }
    return all;
  }

  template <class Row, class Key, class Base, class Field, class Condition>
  void CheckRows(const Table<Row, Key>& table, Field Base::*field, const char* where, Condition exists) {
    for (int row = 0; row < table.Size(); ++row)
      ForEach(table.At(row).*field, [&](const auto& value) {
        using Value = std::remove_cvref_t<decltype(value)>;
        bool isNone = !std::is_enum_v<Value> && value == Value();
        EXPECT_TRUE(isNone || exists(value))
            << where << " of row " << row + 1 << " points nowhere: " << testing::PrintToString(value);
      });
  }
  template <class Value, class Function>
  static void ForEach(const Value& value, Function function) {
    function(value);
  }
  template <class Value, class Function>
  static void ForEach(const std::vector<Value>& values, Function function) {
    for (const Value& value : values) function(value);
  }
};

#define REFERS(table, Row, field, other) Check(Tables.table, &Row::field, Tables.other, #table ": " #field)
#define HAS_TEXT(table, Row, field) Check(Tables.table, &Row::field, Texts, #table ": " #field)
#define HAS_OLDER_TEXT(table, Row, field) Check(Tables.table, &Row::field, OlderTexts, #table ": " #field)

TEST_F(SampleContentTest, EachFileIsATable) {
  std::map<std::string, std::string> lists;  // by document
#define TABLE(name, ...) lists["td_" #name "_data.json"] = "td_" #name "_data";
#define OLD_TABLE(name, number, list, ...) lists["qm_" #name "_data.json"] = list;
#include "data/DesignTables.inc"
  for (const std::string& file : Files::List(Content + "bundles/extra_gamedata")) {
    if (!file.ends_with(".json")) continue;
    ASSERT_TRUE(lists.contains(file)) << file;
    Json document = Json::Parse(Files::Read(Content + "bundles/extra_gamedata/" + file));
    EXPECT_TRUE(document.Has(lists[file])) << file << " has no list " << lists[file];
  }
}

TEST_F(SampleContentTest, NoRowPointsNowhere) {
  REFERS(Units, UnitPrototype, BaseUnit, Units);
  REFERS(Units, UnitPrototype, Race, Races);
  REFERS(Units, UnitPrototype, AttackRange, AttackRanges);
  REFERS(Units, UnitPrototype, MoveSpeed, MoveSpeeds);
  REFERS(Units, UnitPrototype, LifeLevelCurve, LevelCurves);
  REFERS(Units, UnitPrototype, ShieldLevelCurve, LevelCurves);
  REFERS(Units, UnitPrototype, DPSLevelCurve, LevelCurves);
  REFERS(Units, UnitPrototype, BuffTable, BuffTables);
  REFERS(Units, UnitPrototype, AbilityId, Abilities);
  HAS_TEXT(Units, UnitPrototype, LocKey);
  HAS_TEXT(Units, UnitPrototype, UnitDescription);
  HAS_TEXT(Units, UnitPrototype, AttackDescription);
  HAS_OLDER_TEXT(Units, UnitPrototype, LocKey);
  HAS_OLDER_TEXT(Abilities, AbilityPrototype, NameLocKey);
  HAS_OLDER_TEXT(Abilities, AbilityPrototype, DescriptionLocKey);
  HAS_OLDER_TEXT(Races, RacePrototype, LocKey);
  HAS_OLDER_TEXT(HintPools, HintPool, TextKeys);
  REFERS(UnitSkillDatas, UnitSkillPrototype, Id, Units);
  HAS_TEXT(UnitSkillDatas, UnitSkillPrototype, SkillNameList);

  REFERS(PvEBattles, PvEBattlePrototype, Formation, Units);
  REFERS(PvEBattles, PvEBattlePrototype, Hero, Units);
  REFERS(PvEBattles, PvEBattlePrototype, Tower, Units);
  REFERS(PvEBattles, PvEBattlePrototype, EnemyAi, EnemyAis);
  REFERS(PvEBattles, PvEBattlePrototype, PlayerBuffTable, BuffTables);
  REFERS(PvEBattles, PvEBattlePrototype, EnemyBuffTable, BuffTables);
  REFERS(PvEBattles, PvEBattlePrototype, HintPool, HintPools);
  HAS_TEXT(PvEBattles, PvEBattlePrototype, Title);

  REFERS(StoryDatas, MainStoryPrototype, AreaIndex, StoryAreaDatas);
  REFERS(StoryDatas, MainStoryPrototype, StarsRewards, RewardDatas);
  HAS_TEXT(StoryDatas, MainStoryPrototype, ChapterName);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Battle01, PvEBattles);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Battle02, PvEBattles);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Battle03, PvEBattles);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Battle04, PvEBattles);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Battle05, PvEBattles);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Reward01, RewardDatas);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Reward02, RewardDatas);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Reward03, RewardDatas);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Reward04, RewardDatas);
  REFERS(StoryAreaDatas, MainStoryAreaPrototype, Reward05, RewardDatas);

  HAS_TEXT(ItemDatas, ItemPrototype, NameKey);
  HAS_TEXT(ItemDatas, ItemPrototype, DescKey);
  HAS_TEXT(ResourceDatas, ResourcePrototype, NameKey);
  for (const ItemPrototype& item : Tables.ItemDatas) {
    for (const CommonParam& choice : item.selectParam) EXPECT_TRUE(Exists(choice.Type, choice.Id)) << item.Id;
    bool isFragment = item.SubType == 2;
    EXPECT_TRUE(!isFragment || Tables.FindUnitPrototype(item.Param.at(1))) << item.Id;
    for (const ItemFromParam& stage : item.itemFromParams)
      EXPECT_TRUE(Tables.StoryDatas.Contains(stage.ChapterId)) << item.Id;
  }
  for (const RewardPrototype& reward : Tables.RewardDatas)
    for (const RewardParam& part : reward.RewardParams)
      EXPECT_TRUE(Exists(part.RewardType, part.RewardId)) << reward.Id;
  for (const CostPrototype& cost : Tables.CostDatas)
    EXPECT_TRUE(cost.Currency.size() == 2 && Exists(cost.Currency[0], cost.Currency[1])) << cost.Id;
}

}  // namespace
}  // namespace game
