/*
 * Checks the sample content itself rather than code: that rows name rows, texts and pictures which
 * exist, that the languages match each other and that no column goes unread. Some tests go through
 * the loaded tables, others read the JSON files again, because a row no longer tells which columns
 * its document had. The paths are relative, so the tests must run in the folder that holds sample
 * and src. Most checks go on after a failure and name the row or file, so one run shows many
 * faults at once.
 */
#include <filesystem>
#include <regex>

#include "battle/actions/EnemyAiPrototype.h"
#include "battle/screen/HintPool.h"
#include "battle/sim/AbilityPrototype.h"
#include "battle/sim/AttackRangePrototype.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/ResourceRatePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/factory/UnitFactory.h"
#include "data/CostPrototype.h"
#include "data/ItemPrototype.h"
#include "data/LevelCurve.h"
#include "data/ResourcePrototype.h"
#include "data/RewardPrototype.h"
#include "engine/io/Asset.h"
#include "engine/io/Files.h"
#include "engine/io/Resources.h"
#include "engine/text/Language.h"
#include "features/campaign/MainStageManager.h"
#include "features/campaign/MainStoryAreaPrototype.h"
#include "features/heroes/RacePrototype.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "features/tasks/MainTaskPrototype.h"
#include "features/tasks/TaskPrototype.h"
#include "model/EquipPrototype.h"
#include "model/MainStoryPrototype.h"
#include "model/TailorUnitPrototype.h"
#include "model/UnlockPrototype.h"
#include "testing/ContentTest.h"

namespace game {
namespace {

using engine::Files;
using engine::Json;
using engine::Language;

const std::string Content = "sample/content/";

using SampleContentTest = ContentTest;

// The units shown before a battle should be among those that its script of waves sends.
TEST_F(SampleContentTest, WhoIsShownBeforeABattleComes) {
  for (const PvEBattlePrototype& battle : PvEBattles) {
    // Without a script there is nothing to compare.
    if (battle.FSM.empty() || EnemyAis[battle.EnemyAi].ShouldLogicRun) continue;  // a mind may call anybody
    const std::string waves = Files::Read(Content + "resources/" + battle.FSM + ".template");
    for (const std::string& unit : battle.Formation) {
      // The part from the last _ on is cut off: orc_2 is looked up as " orc". An id without _ is
      // used whole. The space in front keeps it from matching the end of a longer name.
      const bool comes = waves.find(" " + unit.substr(0, unit.rfind('_'))) != std::string::npos;
      EXPECT_TRUE(comes || unit == battle.Tower) << unit << " in " << battle.Id;
    }
  }
}

// The rule is a text that belongs to the title, so battles with the same title share it. They must
// then have the same flags and the same buffs for the enemy's tower, or the text would be wrong
// for some of them.
TEST_F(SampleContentTest, ABattlesRuleHoldsWhereverItsTitleStands) {
  std::map<std::string, const PvEBattlePrototype*> firsts;
  for (const PvEBattlePrototype& battle : PvEBattles) {
    if (!Language::FindText(battle.Title + "/Rule")) continue;
    // try_emplace leaves an entry that is already there, so this is the first battle with the
    // title. That one is compared with itself.
    const PvEBattlePrototype& first = *firsts.try_emplace(battle.Title, &battle).first->second;
    EXPECT_EQ(battle.EnemyTowerBuffTable, first.EnemyTowerBuffTable) << battle.Id;
    EXPECT_EQ(battle.Flags, first.Flags) << battle.Id;
  }
}

// Goes from the files to the tables, so a document without a table is noticed too.
TEST_F(SampleContentTest, EachColumnIsRead) {
  for (const std::string& file : Files::List(Content + "bundles/extra_gamedata")) {
    if (!file.ends_with(".json")) continue;
    auto table = std::ranges::find_if(
        AnyTable::All(), [&](AnyTable* each) { return each->Document + std::string(".json") == file; });
    // Ends the test at once, since the next line uses the table that was found.
    ASSERT_NE(table, AnyTable::All().end()) << file;
    Json rows = Json::Parse(Files::Read(Content + "bundles/extra_gamedata/" + file))[(*table)->List];
    // A table that has replaced or refused rows is smaller than its list, so this also finds
    // repeated keys.
    EXPECT_EQ((*table)->Size(), rows.Size()) << file;
    // What the rows asked for while they were read. A misspelt column in a document is not among
    // them.
    std::set<std::string> columns((*table)->Columns().begin(), (*table)->Columns().end());
    for (const Json& row : rows)
      for (const auto& [name, value] : row.Members())
        EXPECT_TRUE(columns.contains(name)) << file << " has a column that nobody reads: " << name;
  }
}

// Goes by the end of the name, whatever its case: HeadIcon counts, IconList does not.
bool NamesPictures(std::string column) {
  column = engine::ToLower(column);
  return column.ends_with("icon") || column.ends_with("sprite");
}

// Finds the columns by their names, so a new table is checked without a line of its own here. It
// reads the documents again because an empty text, a list and a missing value must be told apart.
TEST_F(SampleContentTest, NoRowLacksItsPicture) {
  for (const AnyTable* table : AnyTable::All()) {
    std::string path = Content + "bundles/extra_gamedata/" + table->Document + ".json";
    // A table may have no document in the sample.
    if (!Files::Exists(path)) continue;
    Json rows = Json::Parse(Files::Read(path))[table->List];
    for (const std::string& column : table->Columns()) {
      bool isUsed = false;  // a column of numbers has other things to tell
      // One row with a text or a list is enough to make it a column of pictures. From then on a
      // row without a value is at fault, while an empty text is accepted.
      for (const Json& row : rows) isUsed |= row[column].IsText() || row[column].IsList();
      if (!isUsed || !NamesPictures(column)) continue;
      for (int i = 0; i < rows.Size(); ++i) {
        Json named = rows.At(i)[column];
        if (named.IsText() && named.AsText().empty()) continue;   // so a row says that it has none
        if (!rows.At(i).Text("animationName").empty()) continue;  // it names what that one does
        // A single name is put into a list, so that both forms take the same way. An empty list is
        // wrapped too and then fails as a picture without a name.
        for (const Json& picture : named.IsList() && named.Size() > 0 ? named : Json::NewList({named}))
          EXPECT_TRUE(engine::Atlas::WithDrawing(picture.IsText() ? picture.AsText() : ""))
              << path << ", row " << i + 1 << ": " << column << " shows '" << picture.Write() << "'";
      }
    }
  }
}

// Covers the units and what hangs on them: abilities, races, skills and the units of the tailor.
TEST_F(SampleContentTest, Units) {
  Refers(Units, &UnitPrototype::BaseUnit, Units);
  Refers(Units, &UnitPrototype::Race, Races);
  Refers(Units, &UnitPrototype::AttackRange, AttackRanges);
  Refers(Units, &UnitPrototype::MoveSpeed, MoveSpeeds);
  Refers(Units, &UnitPrototype::LifeLevelCurve, LevelCurves);
  Refers(Units, &UnitPrototype::ShieldLevelCurve, LevelCurves);
  Refers(Units, &UnitPrototype::DPSLevelCurve, LevelCurves);
  Refers(Units, &UnitPrototype::BuffTable, BuffTables);
  Refers(Units, &UnitPrototype::AbilityId, Abilities);
  HasText(Units, &UnitPrototype::LocKey);
  HasText(Units, &UnitPrototype::UnitDescription);
  // The word NULL is allowed here for a unit without a description, which is why HasText does not
  // serve.
  CheckValues(Units, &UnitPrototype::AttackDescription, "has no text",
              [](const std::string& term) { return term == "NULL" || engine::Language::FindText(term); });
  HasPicture(Units, &UnitPrototype::HeadIcon);
  HasText(Abilities, &AbilityPrototype::NameLocKey);
  HasText(Abilities, &AbilityPrototype::DescriptionLocKey);
  HasText(Races, &RacePrototype::LocKey);
  HasText(Races, &RacePrototype::LocKeySingular);
  Refers(UnitSkillDatas, &UnitSkillPrototype::Id, Units);
  HasText(UnitSkillDatas, &UnitSkillPrototype::SkillNameList);
  HasPicture(UnitSkillDatas, &UnitSkillPrototype::SkillIconList);
  for (const UnitPrototype& unit : Units) {
    EXPECT_TRUE(UnitFactory::GetViewData(unit)) << unit.Id;
    // Only units that can be collected need skills, and the row belongs to the base unit, so all
    // rarities share it.
    EXPECT_TRUE(!unit.IsCollectable || UnitSkillDatas.Contains(unit.BaseUnitId()))
        << unit.Id << " has no row in td_unit_skill_data: its page would show no skills";
  }
  Refers(TailorUnitDatas, &TailorUnitPrototype::BaseUnit, Units);
  // The row names its unit twice, by text and by number, and both must mean the same one.
  for (const TailorUnitPrototype& unit : TailorUnitDatas)
    EXPECT_EQ(unit.BaseUnitId, Units.Find(unit.BaseUnit)->IntBaseUnitId) << unit.Id;
}

// Follows the campaign from the battles to the chapters, their areas and rewards, and on to the
// tasks and unlocks.
TEST_F(SampleContentTest, Campaign) {
  Refers(PvEBattles, &PvEBattlePrototype::Formation, Units);
  Refers(PvEBattles, &PvEBattlePrototype::Hero, Units);
  Refers(PvEBattles, &PvEBattlePrototype::Tower, Units);
  Refers(PvEBattles, &PvEBattlePrototype::EnemyAi, EnemyAis);
  Refers(PvEBattles, &PvEBattlePrototype::PlayerBuffTable, BuffTables);
  Refers(PvEBattles, &PvEBattlePrototype::PlayerTowerBuffTable, BuffTables);
  Refers(PvEBattles, &PvEBattlePrototype::EnemyTowerBuffTable, BuffTables);
  Refers(PvEBattles, &PvEBattlePrototype::EnemyBuffTable, BuffTables);
  Refers(PvEBattles, &PvEBattlePrototype::HintPool, HintPools);
  HasText(PvEBattles, &PvEBattlePrototype::Title);
  // A stage is no row of a table but a text file among the resources, in the folder Stages.
  CheckValues(PvEBattles, &PvEBattlePrototype::Stage, "is no stage", [](const std::string& name) {
    return engine::Resources::Find<engine::TextAsset>("Stages/" + name);
  });
  HasText(HintPools, &HintPool::TextKeys);
  // No row refers to this rate by a column, so it is asked for by name.
  EXPECT_TRUE(ResourceRates.Contains("default"));

  Refers(StoryDatas, &MainStoryPrototype::AreaIndex, StoryAreaDatas);
  Refers(StoryDatas, &MainStoryPrototype::StarsRewards, RewardDatas);
  HasText(StoryDatas, &MainStoryPrototype::ChapterName);
  using Area = MainStoryAreaPrototype;
  // The five columns are members of the same type, so one loop can go through pointers to them.
  for (auto battle : {&Area::Battle01, &Area::Battle02, &Area::Battle03, &Area::Battle04, &Area::Battle05})
    Refers(StoryAreaDatas, battle, PvEBattles);
  for (auto reward : {&Area::Reward01, &Area::Reward02, &Area::Reward03, &Area::Reward04, &Area::Reward05})
    Refers(StoryAreaDatas, reward, RewardDatas);

  Refers(MainTaskDatas, &MainTaskPrototype::TaskId, TaskDatas);
  Refers(TaskDatas, &TaskPrototype::Rewards, RewardDatas);
  HasText(TaskDatas, &TaskPrototype::TaskDesc);
  HasText(UnlockDatas, &UnlockPrototype::UnlockDesKey);
  HasPicture(UnlockDatas, &UnlockPrototype::Icon);
}

// Goods name other things by a pair of type and id. Which table such an id belongs to depends on
// the type, so these pairs go through Exists instead of Refers.
TEST_F(SampleContentTest, GoodsAndPrices) {
  HasText(ItemDatas, &ItemPrototype::NameKey);
  HasText(ItemDatas, &ItemPrototype::DescKey);
  HasText(ResourceDatas, &ResourcePrototype::NameKey);
  HasText(ResourceDatas, &ResourcePrototype::DesKey);
  HasText(EquipDatas, &EquipPrototype::NameKey);
  HasText(EquipDatas, &EquipPrototype::DesKey);
  HasPicture(ItemDatas, &ItemPrototype::Icon);
  HasPicture(ResourceDatas, &ResourcePrototype::Icon);
  HasPicture(EquipDatas, &EquipPrototype::IconList);
  for (const ItemPrototype& item : ItemDatas) {
    for (const CommonParam& choice : item.selectParam) EXPECT_TRUE(Exists(choice.Type, choice.Id)) << item.Id;
    // Items of this kind have the id of a unit as their second parameter. The condition comes
    // first because at(1) throws for an item with fewer parameters.
    bool isFragment = item.SubType == 2;
    EXPECT_TRUE(!isFragment || Units.Find(item.Param.at(1))) << item.Id;
    for (const ItemFromParam& stage : item.itemFromParams)
      EXPECT_TRUE(StoryDatas.Contains(stage.ChapterId)) << item.Id;
  }
  for (const RewardPrototype& reward : RewardDatas)
    for (const RewardParam& part : reward.RewardParams)
      EXPECT_TRUE(Exists(part.RewardType, part.RewardId)) << reward.Id;
  // The size is checked first, so that both places exist when they are read. The first is the
  // type, the second the id.
  for (const CostPrototype& cost : CostDatas)
    EXPECT_TRUE(cost.Currency.size() == 2 && Exists(cost.Currency[0], cost.Currency[1])) << cost.Id;
}

// Knows three forms: {[name]}, ${name} and {0}. As a set it ignores order and repetition, so "{0}
// of {1}" and "{1}: {0}" agree, as a translation may need another order of words.
std::set<std::string> PlaceholdersIn(const std::string& text) {
  static const std::regex Placeholder(R"(\{\[\w+\]\}|\$\{\w+\}|\{\d+\})");
  std::set<std::string> found;
  for (std::sregex_iterator match(text.begin(), text.end(), Placeholder), end; match != end; ++match)
    found.insert(match->str());
  return found;
}

// Needs no tables and works on the files alone. English sets the measure: the other languages must
// have the same terms, no more and no fewer, with the same placeholders.
TEST(SampleTextsTest, EachTextIsTranslated) {
  const std::string folder = Content + "resources/Languages/";
  std::set<std::string> known;
  for (const std::string& file : Files::List(folder + "English")) {
    Json english = Json::Parse(Files::Read(folder + "English/" + file));
    // The terms of all files share one set, so a term may stand in only one of them.
    for (const auto& [term, text] : english.Members())
      EXPECT_TRUE(known.insert(term).second) << "two files have a text for " << term;
    for (std::string language : {"German", "Spanish"}) {
      std::string path = folder + language + "/" + file;
      // A missing file counts as an empty one, so that each of its terms is reported instead of
      // the test ending here.
      Json others = Files::Exists(path) ? Json::Parse(Files::Read(path)) : Json::NewObject();
      for (const auto& [term, text] : english.Members()) {
        EXPECT_TRUE(others.Has(term)) << path << " lacks " << term;
        EXPECT_EQ(PlaceholdersIn(others.Text(term)), PlaceholdersIn(text.AsText())) << path << ", " << term;
      }
      // The other way round: a translation whose English text is gone.
      for (const auto& [term, text] : others.Members())
        EXPECT_TRUE(english.Has(term)) << path << ", " << term;
    }
  }
}

// The texts of this document stand in the language files as well, and both must say the same.
TEST_F(SampleContentTest, TheFirstTextsAreThoseOfTheGame) {
  const std::string name = "td_languageDownLoad_data";
  // The id of a row is a place in this list: 1 is English, 2 German, 3 Spanish. A further language
  // needs its entry here, or its id would point past the end.
  const char* languages[] = {"", "English", "German", "Spanish"};
  for (const Json& row : Json::Parse(Files::Read(Content + "resources/GameData/" + name + ".json"))[name]) {
    // Switches the language for the whole program, so that Text below answers in the language of
    // the row.
    Language::SetCurrent(languages[row.Int("id")]);
    for (const auto& [term, text] : row.Members())
      if (term != "id") {
        EXPECT_EQ(text.AsText(), Language::Text(term)) << Language::Current() << ", " << term;
      }
  }
}

// The text that explains a lock contains the name of the stage, while the row holds the stage
// itself. When one is changed and the other is not, this fails, in each language by itself.
TEST_F(SampleContentTest, WhatIsLockedNamesTheRightStage) {
  for (const char* language : {"English", "German", "Spanish"}) {
    Language::SetCurrent(language);
    for (const UnlockPrototype& row : UnlockDatas) {
      const std::string name = MainStageManager::StageName(row.UnLockStage);
      EXPECT_NE(Language::Text(row.UnlockDesKey).find(name), std::string::npos) << row.Id << ", " << language;
    }
  }
}

// Searches the source code for terms that are shown to the player, as a missing text would
// otherwise be noticed only on the screen.
TEST_F(SampleContentTest, EachTermInTheCodeHasAText) {
  // Takes only a term written out as the first argument: SetTerm("Shop/Title") is checked,
  // SetTerm("Shop/" + name) is not, because neither a comma nor a bracket follows the quote. The
  // raw string has the mark re because the pattern itself contains a bracket followed by a quote.
  static const std::regex shown(
      R"re((?:TipDialog::Show|Refuse|ShowTerm|SetTerm|Language::Text)\("([\w/]+)"[,)])re");
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    const std::string path = entry.path().string();
    // Tests may use terms that do not exist.
    if (!path.ends_with(".cpp") || path.find("/tests/") != path.npos) continue;
    const std::string code = Files::Read(path);
    for (std::sregex_iterator match(code.begin(), code.end(), shown), end; match != end; ++match)
      EXPECT_TRUE(Language::FindText((*match)[1])) << path << " shows " << (*match)[1];
  }
}

}  // namespace
}  // namespace game
