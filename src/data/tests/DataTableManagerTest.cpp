/*
 * Writes small JSON documents into a test folder, opens that folder as the bundle extra_gamedata,
 * has DataTableManager load it and then looks into the global tables. Settings that act on rows
 * while they are loaded are changed before Load, and an error that a load should report is
 * announced with ExpectError first. The tests of rewards, curves and prices at the end need no
 * tables and fill their objects by hand.
 */
#include "data/DataTableManager.h"

#include "battle/older/OlderBattleUtils.h"
#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/MoveSpeedPrototype.h"
#include "battle/sim/PassiveBuff.h"
#include "battle/sim/UnitPrototype.h"
#include "data/AssetBundleManager.h"
#include "data/CostPrototype.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "data/ItemPrototype.h"
#include "data/LevelCurve.h"
#include "data/PlayerLevelPrototype.h"
#include "data/RewardPoolPrototype.h"
#include "engine/io/Files.h"
#include "features/heroes/RacePrototype.h"
#include "features/heroes/UnitSkillPrototype.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/older/league/DivisionPrototype.h"
#include "features/oldmaps/SquadSlotPrototype.h"
#include "model/EquipPrototype.h"
#include "testing/GameTest.h"

namespace game {
namespace {

// Gives a test its documents. Write only puts a file into the folder; Load then opens the folder
// as the bundle and reads the tables from it.
class DataTableManagerTest : public GameTest {
 protected:
  // The rows of a document, for the next load.
  void Write(const std::string& document, const std::string& list, const std::string& rows) {
    // The rows come without brackets, separated by commas: {"id": 5} for the list td_item_data
    // becomes {"td_item_data": [{"id": 5}]}.
    engine::Files::Write(m_Folder + "/" + document + ".json", "{\"" + list + "\": [" + rows + "]}");
  }
  // For documents whose list has the same name as the document.
  void Write(const std::string& document, const std::string& rows) { Write(document, document, rows); }

  void Load() {
    OpenBundle();
    DataTableManager::LoadConfigData();
  }
  void OpenBundle() {
    AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(m_Folder));
  }

 private:
  const std::string m_Folder = TestFolder();
};

// The ids in the order of the table, so that one comparison checks both which rows are there and
// how they are ordered.
template <class Row>
std::vector<std::string> Ids(const Table<Row, std::string>& table) {
  std::vector<std::string> ids;
  for (const Row& row : table) ids.push_back(row.Id);
  return ids;
}

// Equipment replaces: the second row 7 takes the place of the first, so position 0 has MaxLevel 3
// and two rows remain. Items refuse: 5 and 9 are in the table when the second 5 is turned down as
// row 3, and 6 is never reached.
TEST_F(DataTableManagerTest, ALaterRowReplacesOrIsRefused) {
  Write("td_equip_data", R"({"id": 7, "MaxLevel": 1}, {"id": 3}, {"id": 7, "MaxLevel": 3})");
  Write("td_item_data", R"({"id": 5, "name": "first"}, {"id": 9}, {"id": 5}, {"id": 6})");
  Write("td_cost_data", R"({"id": "BagSpace"})");
  ExpectError("td_item_data is faulty in row 3");
  Load();
  EXPECT_EQ(EquipDatas.Size(), 2);
  EXPECT_EQ(EquipDatas.At(0).MaxLevel, 3);
  EXPECT_EQ(ItemDatas.Size(), 2);
  EXPECT_EQ(ItemDatas.Find(5)->NameKey, "first");
  EXPECT_EQ(CostDatas.Size(), 1) << "a faulty table is no other one's misfortune";

  // Had the new rows been added to the old ones, 5 would be refused again. A load starts with an
  // empty table.
  Write("td_item_data", R"({"id": 5}, {"id": 9}, {"id": 6})");
  Load();
  EXPECT_EQ(ItemDatas.Size(), 3);
}

// A row that can't be read fails while the block is made, before any row is added, so the good row
// 5 is lost too. A refused key fails later and leaves the rows before it.
TEST_F(DataTableManagerTest, NothingOfAListWithAFaultyRowIsKept) {
  Write("td_item_data", R"({"id": 5}, {"id": {}})");
  ExpectError("td_item_data is faulty in row 2");
  Load();
  EXPECT_TRUE(ItemDatas.IsEmpty());

  // The bare 7 is no object but still counts as row 3.
  Write("td_item_data", R"({"id": 5}, {"id": 6}, 7, {"id": 8})");
  ExpectError("td_item_data is faulty in row 3");
  Load();
  // Loading the same faulty document again reports its fault again.
  ExpectError("td_item_data is faulty in row 3");
  DataTableManager::LoadConfigData();
}

TEST_F(DataTableManagerTest, WithoutABundleEachDocumentIsMissed) {
  // One error for each table, since each looks for its own document in the bundle.
  for (size_t i = 0; i < AnyTable::All().size(); ++i) ExpectError("extra_gamedata assetbundle is null");
  DataTableManager::LoadConfigData();
  EXPECT_TRUE(ItemDatas.IsEmpty());
}

// The row without an id has the key 0. It is in the table and counts for Size, but Find takes the
// number 0 for none. With an enum as key there is no such exception, so the name with the value 0
// is found.
TEST_F(DataTableManagerTest, ARowWithoutAnIdIsNotFound) {
  Write("td_item_data", R"({"name": "comment"}, {"id": 5})");
  Write("qm_move_speed_data", R"({"id": "fastest", "speed": 3})");
  Load();
  EXPECT_EQ(ItemDatas.Size(), 2);
  EXPECT_FALSE(ItemDatas.Find(0));
  EXPECT_TRUE(MoveSpeeds.Find(MoveSpeed::fastest)) << "0 is a name there";
}

TEST_F(DataTableManagerTest, AReloadChangesRowsAndKeepsThoseThatSomebodyHolds) {
  Write("qm_chest_data", "Chests", R"({"id": "oak", "order": 1}, {"id": "tin", "order": 2})");
  Load();
  const ChestPrototype* oak = Chests.Find("oak");
  DataTableManager::ReloadConfigData();
  // Compares addresses, not contents: a reload of unchanged text must leave the very same row in
  // place.
  EXPECT_EQ(Chests.Find("oak"), oak) << "no byte has changed";

  Write("qm_chest_data", "Chests", R"({"id": "gold", "order": 3}, {"id": "oak", "order": 4})");
  OpenBundle();
  DataTableManager::ReloadConfigData();
  // The reload keeps the old order: oak is replaced where it stood, tin stays although the text
  // has lost it, and gold comes last.
  EXPECT_EQ(Ids(Chests), (std::vector<std::string>{"oak", "tin", "gold"}));
  EXPECT_EQ(Chests.Find("oak")->Order, 4);
  // The pointer from before the reload still leads to the old row with its old order, 1, because
  // replaced rows are kept.
  EXPECT_EQ(oak->Order, 1);

  // A full load, unlike a reload, drops tin and takes the order of the document.
  DataTableManager::LoadConfigData();
  EXPECT_EQ(Ids(Chests), (std::vector<std::string>{"gold", "oak"}));
}

TEST_F(DataTableManagerTest, BuffsOfAUnit) {
  // Types and factors are two lists side by side. Four types and three factors make only two buffs
  // here; MaxLife gets the first factor, 1.5.
  Write("qm_buff_table_data", "BuffTables",
        R"({"id": "wall", "buffType": ["MaxLife", "Cheese", "5", "Taunted"], "factor": [1.5, 9, 2]})");
  Load();
  const std::vector<PassiveBuff>& buffs = BuffTables.At(0).Buffs;
  ASSERT_EQ(buffs.size(), 2);
  EXPECT_EQ(buffs[0].BuffType, BuffType::MaxLife);
  EXPECT_EQ(buffs[0].Value, 1.5f);
  EXPECT_EQ(buffs[1].BuffType, BuffType::Invulnerable);
  EXPECT_LT(buffs[1].ExpireTime, 0);
}

// Three rows of oda share one base: the first has no baseUnit, the others name it. The search for
// a rarity may start from any of the three.
TEST_F(DataTableManagerTest, AUnitIsFoundAtEachRarityFromAnyOfItsRows) {
  Write(
      "td_unit_data",
      R"({"id": "oda", "race": "human", "baseUnitID": 8, "unitRole": "Healer"}, {"id": "orc", "race": "orc", "unitRole": "9"},
    {"id": "oda2", "baseUnit": "oda", "race": "human", "rarity": 2}, {"id": "lost", "baseUnit": "?", "race": "elf"},
    {"id": "oda3", "baseUnit": "oda", "race": "human", "rarity": 3})");
  // The second cost row of oda replaces the first, so the cost is 2, 3. A row for a unit that does
  // not exist does no harm.
  Write("qm_unit_ability_cost_data", "UnitAbilityCosts",
        R"({"unit": "oda", "cost": [1]}, {"unit": "nobody", "cost": [7]}, {"unit": "oda", "cost": [2, 3]})");
  Load();
  const UnitPrototype *base = Units.Find("oda"), *second = Units.Find("oda2"), *third = Units.Find("oda3");
  EXPECT_EQ(FindUnitPrototype(third, 1), base);
  // With -1 the unit itself comes back.
  EXPECT_EQ(FindUnitPrototype(third, -1), third);
  EXPECT_EQ(FindUnitPrototype(second, 3), third);
  EXPECT_FALSE(FindUnitPrototype(base, 4));
  // Its base "?" is no row, so there is nothing to search from.
  EXPECT_FALSE(FindUnitPrototype(Units.Find("lost"), 2));
  // The base row is not part of this list, not even when it is the one asked.
  EXPECT_EQ(FindAllUnitPrototype(third), (std::vector{second, third}));
  EXPECT_EQ(FindAllUnitPrototype(base), (std::vector{second, third}));
  EXPECT_EQ(FindUnitPrototypeByIntBaseUnitId(8), base);
  EXPECT_EQ(base->UnitAbilityCosts(), (std::vector{2, 3}));
  EXPECT_EQ(base->UnitRole, UnitRole::Healer);
  // "9" names no role, and the unit ends up as a Tank.
  EXPECT_EQ(Units.Find("orc")->UnitRole, UnitRole::Tank);
}

TEST_F(DataTableManagerTest, SettingsChangeAllUnits) {
  // Set before Load, because the factors are worked into the rows while they are loaded.
  GameConfig& config = GameConfig::Change();
  config.HackUnitHealthFactor = config.HackUnitDpsFactor = 0.5f;
  config.HackUnitSpawnCostFactor = 2;
  config.HackRarityEnable = true;
  // The place is the rarity less 1: units of rarity 1 stay as they are, those of rarity 2 take
  // their values from rarity 3.
  config.HackRarityMap = {1, 3, 3};
  Write("td_unit_data", R"(
    {"id": "oda", "race": "human", "baseLife": 101, "baseDps": 3, "baseSpawnCost": 7},
    {"id": "oda2", "baseUnit": "oda", "race": "human", "rarity": 2, "baseLife": 2, "randomBuyWeight": 9},
    {"id": "oda3", "baseUnit": "oda", "race": "human", "rarity": 3, "baseLife": 300},
    {"id": "orc2", "baseUnit": "orc", "race": "orc", "rarity": 2, "baseLife": 8})");
  Load();
  // 101 * 0.5 is 50.5, which is rounded to 50 and not to 51.
  EXPECT_EQ(Units.Find("oda")->BaseLife, 50) << "a half goes to the even neighbour";
  EXPECT_EQ(Units.Find("oda")->BaseDPS, 1.5f);
  EXPECT_EQ(Units.Find("oda")->BaseSpawnCost, 14);

  const UnitPrototype* second = Units.Find("oda2");
  // Half of the 300 of oda3, not half of its own 2. Rarity and weight remain its own.
  EXPECT_EQ(second->BaseLife, 150);
  EXPECT_EQ(second->OverrideTemplateId, "oda3");
  EXPECT_EQ(second->Rarity, 2);
  EXPECT_EQ(second->RandomBuyWeight, 9);
  // Without a row of rarity 3 it keeps its own life, 8, and only the factor applies.
  EXPECT_EQ(Units.Find("orc2")->BaseLife, 4) << "there is no third one";
}

// The unit imp names neither type nor quality and so shows what the defaults look like. The frame
// of one quality differs between bag and info page.
TEST_F(DataTableManagerTest, CardsAreDrawnByQualityTypeAndRace) {
  Write("td_unit_data", R"(
    {"id": "imp", "race": "robot"}, {"id": "oda", "race": "human", "unitType": "Hero", "qualityLevel": "Epic"})");
  Load();
  const UnitPrototype &imp = *Units.Find("imp"), &oda = *Units.Find("oda");
  EXPECT_EQ(imp.ClassIcon(), "icon-guard");
  EXPECT_EQ(imp.RaceIcon(), "race-ice");
  EXPECT_EQ(oda.ClassIcon(), "icon-heroes");
  EXPECT_EQ(OlderUnitPrototype::QualityFrame_InBag(oda), "touxiangkuang_kuang_2_104");
  EXPECT_EQ(OlderUnitPrototype::QualityFrame_InInfo(oda), "touxiangkuang_kuang_3_104");
  EXPECT_EQ(oda.QualityLook().QualityFontColor, (engine::Color32{255, 214, 51}));
  EXPECT_TRUE(oda.QualityLook().IsShowSkeleton);
}

// Covers what a row falls back on: the singular name takes the plural's key, a list of skill names
// gives its first as the name, and a missing icon is an empty text.
TEST_F(DataTableManagerTest, WhatARowLacksComesFromItsOtherColumns) {
  Write("td_race_data", R"({"id": "orc", "locKey": "ORCS"})");
  Write("td_unit_skill_data", R"({"id": "oda", "skillName": ["Toll", "Ferry"]})");
  Write("qm_chest_data", "Chests",
        R"({"id": "oak"}, {"id": "tin", "unitArgs": [" race=orc,elf&count=5", ""]})");
  Load();
  EXPECT_EQ(Races.Find(Race::orc)->LocKeySingular, "ORCS");
  EXPECT_EQ(UnitSkillDatas.Find("oda")->SkillName, "Toll");
  EXPECT_EQ(UnitSkillDatas.Find("oda")->SkillIcon, "");
  EXPECT_EQ(Chests.Find("oak")->Args.size(), 1) << "one filter that lets everybody pass";
  using KeyValues = StringUtils::KeyValues;
  // The space in front is dropped, & separates the conditions and a comma the values of one. The
  // empty text still makes a filter, one without conditions.
  EXPECT_EQ(Chests.Find("tin")->Args,
            (std::vector{KeyValues{{"race", {"orc", "elf"}}, {"count", {"5"}}}, {}}));
}

// Equipment 1 is for all heroes and stands first, yet hero 8 gets equipment 2, which names 7 and
// 8. Hero 9 is named nowhere and gets 1. There is no hero 10, so even the general one is not
// given.
TEST_F(DataTableManagerTest, EquipmentMadeForAHeroComesBeforeThatForAllHeroes) {
  Write("td_unit_data", R"({"id": "oda", "race": "human", "baseUnitID": 8, "unitType": "Hero"},
                           {"id": "orc", "race": "orc", "baseUnitID": 9, "unitType": "Hero"})");
  Write("td_equip_data", R"({"id": 1, "exclusiveType": 1, "exclusivePara": [1]},
                            {"id": 2, "exclusiveType": 2, "exclusivePara": [7, 8]})");
  Load();
  EXPECT_EQ(GetEquipProtoByHeroBaseID(8)->Id, 2);
  EXPECT_EQ(GetEquipProtoByHeroBaseID(9)->Id, 1);
  EXPECT_FALSE(GetEquipProtoByHeroBaseID(10));
}

TEST_F(DataTableManagerTest, SlotsAndDivisionsHaveAnOrder) {
  Write(
      "qm_squad_slot_data", "SquadSlots",
      R"({"id": "c", "levelUnlock": 5, "skipCurrency": "gem"}, {"id": "a", "levelUnlock": 1, "skipCurrency": "gem"},
           {"id": "b", "levelUnlock": 1, "skipCurrency": "gold"})");
  Write(
      "qm_league_division_data", "LeagueDivisions",
      R"({"id": "gold1", "rank": 1}, {"id": "tin2", "rank": 9}, {"id": "tin1", "rank": 9}, {"id": "closed"})");
  Load();
  std::string order;
  for (const SquadSlotPrototype& slot : SquadSlots) order += slot.Id;
  // Both a and b unlock at level 1 and stay in the order of the document; c, at level 5, moves
  // from the first place to the last.
  EXPECT_EQ(order, "abc");
  EXPECT_EQ(FindSquadSlot("c")->LevelUnlock, 5);
  // Of the two divisions with the highest rank, 9, the first in the document is taken. A division
  // without a rank does not win.
  EXPECT_EQ(FindIntroLeague()->Id, "tin2");
}

// Each save replaces the whole list, so saving an empty one clears it.
TEST_F(DataTableManagerTest, PendingClaimsOutlastTheRun) {
  EXPECT_TRUE(DataTableManager::GetPendingClaimCalls().empty());
  DataTableManager::SavePendingClaimCalls({"gift1", "gift2"});
  EXPECT_EQ(DataTableManager::GetPendingClaimCalls(), (std::vector<std::string>{"gift1", "gift2"}));
  DataTableManager::SavePendingClaimCalls({});
  EXPECT_TRUE(DataTableManager::GetPendingClaimCalls().empty());
}

TEST_F(DataTableManagerTest, AmountsOfAPoolGrowWithTheLevel) {
  RewardPoolPrototype pool;
  pool.RewardAmounts = {100, 100};
  pool.RewardIncrements = {10.5f};
  EXPECT_EQ(pool.CalcFinalAmount(0, 0), 100);
  EXPECT_EQ(pool.CalcFinalAmount(0, 1), 100);
  // 100 + (3 - 1) * 10.5 = 121. Level 1 has no increment yet, and level 0 is treated like it.
  EXPECT_EQ(pool.CalcFinalAmount(0, 3), 121);
  // The second entry has no increment of its own and stays at 100 on each level.
  EXPECT_EQ(pool.CalcFinalAmount(1, 3), 100);
  // An entry that does not exist gives 0, as does a level above the highest one.
  EXPECT_EQ(pool.CalcFinalAmount(2, 3), 0);
  EXPECT_EQ(pool.CalcFinalAmount(0, GameConfig::Get().PlayerMaxLevel + 1), 0);
  // The bonus is random, up to half of the amount but less than that, hence many draws and a range
  // instead of one value.
  pool.RewardRandomBonus = {0.5f};
  for (int i = 0; i < 100; ++i) {
    EXPECT_GE(pool.CalcFinalAmount(0, 1), 100);
    EXPECT_LT(pool.CalcFinalAmount(0, 1), 150);
  }
}

TEST_F(DataTableManagerTest, SettingsCanReplaceTheExperienceOfLevels) {
  Write("td_player_level_data", R"({"level": 1, "xp": 60}, {"level": 2, "xp": 80}, {"level": 7, "xp": 90})");
  Load();
  // Asks anew at each call, so the settings changed after the load show without another one.
  auto needed = [&](int level) { return PlayerLevelDatas.Find(level)->XpToLevelUp(); };
  EXPECT_EQ(needed(7), 90);
  GameConfig::Change().PlayerLevelXpOverwrite = {100, 0, 300};
  EXPECT_EQ(needed(1), 100);
  // A 0 among the replacements leaves the level its own number.
  EXPECT_EQ(needed(2), 80);
  EXPECT_EQ(needed(7), 300);
}

// A single entry needs no weights, several without weights give -1, and weights that are all 0
// give the last entry.
TEST(DesignRowsTest, APoolGivesWhatItsWeightsSay) {
  RewardPoolPrototype pool;
  EXPECT_EQ(pool.PickEntry(), -1);
  pool.RewardAmounts = {50};
  EXPECT_EQ(pool.PickEntry(), 0);
  pool.RewardAmounts = {50, 20, 10};
  EXPECT_EQ(pool.PickEntry(), -1);
  pool.Weights = {0, 0, 0};
  EXPECT_EQ(pool.PickEntry(), 2);
  pool.Weights = {1, 3, 0};
  int counts[3] = {};
  for (int i = 0; i < 4000; ++i) ++counts[pool.PickEntry()];
  // A quarter of 4000 draws. The standard deviation is about 27, so 200 leaves ample room for
  // chance.
  EXPECT_NEAR(counts[0], 1000, 200);
  EXPECT_NEAR(counts[1], 3000, 200);
}

// A curve counts from level 1: 0 gives the first value and 3 the third. Prices count from 0, so 0
// gives 5. Both stay at their last value beyond the end, but an empty curve gives 1 and an empty
// price list -1, as does a negative count.
TEST(DesignRowsTest, CurvesAndPricesStayAtTheirEnds) {
  LevelCurve curve;
  EXPECT_EQ(curve.Eval(3), 1);
  curve.Values = {1, 1.5f, 2};
  EXPECT_EQ(curve.Eval(0), 1);
  EXPECT_EQ(curve.Eval(3), 2);
  EXPECT_EQ(curve.Eval(10), 2);

  EscalatingCost cost;
  EXPECT_EQ(cost.Eval(0), -1);
  cost.Cost = {5, 10};
  EXPECT_EQ(cost.Eval(-1), -1);
  EXPECT_EQ(cost.Eval(0), 5);
  EXPECT_EQ(cost.Eval(9), 10);
}

}  // namespace
}  // namespace game
