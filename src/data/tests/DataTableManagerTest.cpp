#include "data/DataTableManager.h"

#include "battle/sim/PassiveBuff.h"
#include "battle/sim/UnitPrototype.h"
#include "data/EscalatingCost.h"
#include "data/GameConfig.h"
#include "data/ItemPrototype.h"
#include "data/LevelCurve.h"
#include "data/PlayerLevelPrototype.h"
#include "data/RewardPoolPrototype.h"
#include "engine/io/Files.h"
#include "features/cardup/EquipPrototype.h"
#include "features/gacha/ChestPrototype.h"
#include "features/gatemaps/SquadSlotPrototype.h"
#include "features/pvp/DivisionPrototype.h"
#include "startup/AssetBundleManager.h"
#include "testing/GameTest.h"

namespace game {
namespace {

class DataTableManagerTest : public GameTest {
 protected:
  // The rows of a document, for the next load.
  void Write(const std::string& document, const std::string& list, const std::string& rows) {
    engine::Files::Write(m_Folder + "/" + document + ".json", "{\"" + list + "\": [" + rows + "]}");
  }
  void Write(const std::string& document, const std::string& rows) { Write(document, document, rows); }

  void Load() {
    OpenBundle();
    Tables.LoadConfigData();
  }
  void OpenBundle() {
    AssetBundleManager::Instance()->OnInitAssetBundleInfo("extra_gamedata", engine::Bundle::Load(m_Folder));
  }

  DataTableManager Tables;

 private:
  const std::string m_Folder = TestFolder();
};

template <class Row>
std::vector<std::string> Ids(const Table<Row, std::string>& table) {
  std::vector<std::string> ids;
  for (const Row& row : table) ids.push_back(row.Id);
  return ids;
}

TEST_F(DataTableManagerTest, ALaterRowReplacesOrIsRefused) {
  Write("td_equip_data", R"({"id": 7, "MaxLevel": 1}, {"id": 3}, {"id": 7, "MaxLevel": 3})");
  Write("td_item_data", R"({"id": 5, "name": "first"}, {"id": 9}, {"id": 5}, {"id": 6})");
  Write("td_cost_data", R"({"id": "BagSpace"})");
  ExpectError("td_item_data is faulty in row 3");
  EXPECT_THROW(Load(), engine::DuplicateKey);

  EXPECT_EQ(Tables.EquipDatas.Size(), 2);
  EXPECT_EQ(Tables.EquipDatas.At(0).MaxLevel, 3);
  EXPECT_EQ(Tables.ItemDatas.Size(), 2);
  EXPECT_EQ(Tables.FindItemPrototype(5)->NameKey, "first");
  EXPECT_TRUE(Tables.CostDatas.IsEmpty()) << "it comes behind the faulty one";

  Write("td_item_data", R"({"id": 5}, {"id": 9}, {"id": 6})");
  Load();
  EXPECT_EQ(Tables.ItemDatas.Size(), 3);
  EXPECT_EQ(Tables.CostDatas.Size(), 1);
}

TEST_F(DataTableManagerTest, NothingOfAListWithAFaultyRowIsKept) {
  Write("td_item_data", R"({"id": 5}, {"id": {}})");
  ExpectError("td_item_data is faulty in row 2");
  EXPECT_THROW(Load(), engine::InvalidCast);
  EXPECT_TRUE(Tables.ItemDatas.IsEmpty());

  Write("td_item_data", R"({"id": 5}, {"id": 6}, 7, {"id": 8})");
  ExpectError("td_item_data is faulty in row 3");
  EXPECT_THROW(Load(), engine::InvalidCast);
}

TEST_F(DataTableManagerTest, WithoutABundleEachDocumentIsMissed) {
#define TABLE(...) ExpectError("extra_gamedata assetbundle is null");
#define OLD_TABLE TABLE
#define UNUSED_TABLE TABLE
#define UNUSED_OLD_TABLE TABLE
#include "data/DesignTables.inc"
  Tables.LoadConfigData();
  EXPECT_TRUE(Tables.ItemDatas.IsEmpty());
  EXPECT_THROW(Tables.LoadConfigData(), engine::InvalidOperation);
}

TEST_F(DataTableManagerTest, AReloadChangesRowsAndKeepsThoseThatSomebodyHolds) {
  Write("qm_chest_data", "Chests", R"({"id": "oak", "order": 1}, {"id": "tin", "order": 2})");
  Load();
  const ChestPrototype* oak = Tables.FindChest("oak");
  Tables.ReloadConfigData();
  EXPECT_EQ(Tables.FindChest("oak"), oak) << "no byte has changed";

  Write("qm_chest_data", "Chests", R"({"id": "gold", "order": 3}, {"id": "oak", "order": 4})");
  OpenBundle();
  Tables.ReloadConfigData();
  EXPECT_EQ(Ids(Tables.Chests), (std::vector<std::string>{"oak", "tin", "gold"}));
  EXPECT_EQ(Tables.FindChest("oak")->Order, 4);
  EXPECT_EQ(oak->Order, 1);

  DataTableManager next;
  next.LoadConfigData();
  EXPECT_EQ(Ids(next.Chests), (std::vector<std::string>{"gold", "oak"}));
}

TEST_F(DataTableManagerTest, BuffsOfAUnit) {
  Write("qm_buff_table_data", "BuffTables",
        R"({"id": "wall", "buffType": ["MaxLife", "Cheese", "5", "Taunted"], "factor": [1.5, 9, 2]})");
  Load();
  const std::vector<PassiveBuff>* buffs = Tables.GetBuffTable("wall");
  ASSERT_TRUE(buffs);
  ASSERT_EQ(buffs->size(), 2);
  EXPECT_EQ((*buffs)[0].BuffType, BuffType::MaxLife);
  EXPECT_EQ((*buffs)[0].Value, 1.5f);
  EXPECT_EQ((*buffs)[1].BuffType, BuffType::Invulnerable);
  EXPECT_LT((*buffs)[1].ExpireTime, 0);
  EXPECT_FALSE(Tables.GetBuffTable("door"));
}

TEST_F(DataTableManagerTest, AUnitIsFoundAtEachRarityFromAnyOfItsRows) {
  Write(
      "td_unit_data",
      R"({"id": "oda", "race": "human", "baseUnitID": 8, "unitRole": "Healer"}, {"id": "orc", "race": "orc", "unitRole": "9"},
    {"id": "oda2", "baseUnit": "oda", "race": "human", "rarity": 2}, {"id": "lost", "baseUnit": "?", "race": "elf"},
    {"id": "oda3", "baseUnit": "oda", "race": "human", "rarity": 3})");
  Write("qm_unit_ability_cost_data", "UnitAbilityCosts",
        R"({"unit": "oda", "cost": [1]}, {"unit": "nobody", "cost": [7]}, {"unit": "oda", "cost": [2, 3]})");
  Load();
  const UnitPrototype *base = Tables.FindUnitPrototype("oda"), *third = Tables.FindUnitPrototype("oda3");
  EXPECT_EQ(Tables.FindUnitPrototype(third, 1), base);
  EXPECT_EQ(Tables.FindUnitPrototype(third, -1), third);
  EXPECT_EQ(Tables.FindUnitPrototypeId("oda2", 3), "oda3");
  EXPECT_FALSE(Tables.FindUnitPrototype(base, 4));
  EXPECT_FALSE(Tables.FindUnitPrototype("lost", 2));
  EXPECT_EQ(Tables.FindAllUnitPrototype(third), Tables.FindAllUnitPrototype(base));
  EXPECT_EQ(Tables.FindAllUnitPrototype(base).size(), 2);
  EXPECT_EQ(Tables.FindUnitPrototypeByIntBaseUnitId(8), base);
  EXPECT_EQ(base->UnitAbilityCosts, (std::vector{2, 3}));
  EXPECT_EQ(base->UnitRole, UnitRole::Healer);
  EXPECT_EQ(Tables.FindUnitPrototype("orc")->UnitRole, UnitRole::Tank);
}

TEST_F(DataTableManagerTest, EquipmentMadeForAHeroComesBeforeThatForAllHeroes) {
  Write("td_unit_data", R"({"id": "oda", "race": "human", "baseUnitID": 8, "unitType": "Hero"},
                           {"id": "orc", "race": "orc", "baseUnitID": 9, "unitType": "Hero"})");
  Write("td_equip_data", R"({"id": 1, "exclusiveType": 1, "exclusivePara": [1]},
                            {"id": 2, "exclusiveType": 2, "exclusivePara": [7, 8]})");
  Load();
  EXPECT_EQ(Tables.GetEquipProtoByHeroBaseID(8)->Id, 2);
  EXPECT_EQ(Tables.GetEquipProtoByHeroBaseID(9)->Id, 1);
  EXPECT_FALSE(Tables.GetEquipProtoByHeroBaseID(10));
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
  for (const SquadSlotPrototype& slot : Tables.SquadSlots) order += slot.Id;
  EXPECT_EQ(order, "abc");
  EXPECT_EQ(Tables.FindSquadSlot("c")->LevelUnlock, 5);
  EXPECT_EQ(Tables.FindIntroLeague()->Id, "tin2");
}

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
  EXPECT_EQ(pool.CalcFinalAmount(0, 3), 121);
  EXPECT_EQ(pool.CalcFinalAmount(1, 3), 100);
  EXPECT_EQ(pool.CalcFinalAmount(2, 3), 0);
  EXPECT_EQ(pool.CalcFinalAmount(0, GameConfig::Get().PlayerMaxLevel + 1), 0);
  pool.RewardRandomBonus = {0.5f};
  for (int i = 0; i < 100; ++i) {
    EXPECT_GE(pool.CalcFinalAmount(0, 1), 100);
    EXPECT_LT(pool.CalcFinalAmount(0, 1), 150);
  }
}

TEST_F(DataTableManagerTest, SettingsCanReplaceTheExperienceOfLevels) {
  Write("td_player_level_data", R"({"level": 1, "xp": 60}, {"level": 2, "xp": 80}, {"level": 7, "xp": 90})");
  Load();
  auto needed = [&](int level) { return Tables.PlayerLevelDatas.Find(level)->XpToLevelUp(); };
  EXPECT_EQ(needed(7), 90);
  GameConfig::Change().PlayerLevelXpOverwrite = {100, 0, 300};
  EXPECT_EQ(needed(1), 100);
  EXPECT_EQ(needed(2), 80);
  EXPECT_EQ(needed(7), 300);
}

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
  EXPECT_NEAR(counts[0], 1000, 200);
  EXPECT_NEAR(counts[1], 3000, 200);
}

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
