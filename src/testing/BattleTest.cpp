/*
 * Brings the shared StageManager into a battle step by step. Prepare builds the battle and gives
 * it two armies, and PrepareCards then replaces these with armies made from cards. Build or
 * BeginQuiet builds the field, starts the game and lets the player's AI play or pauses it and the
 * enemy's. Run moves the battle on by hand, and the destructor cleans the stage and empties what
 * Fill has filled.
 */
#include "testing/BattleTest.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "battle/sim/driver/BattleRules.h"
#include "data/Table.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"
#include "model.pb.h"
#include "model/PlayerArmy.h"

namespace game {

namespace {

ArmyPrototype Squad(const std::string& tower) {
  constexpr int level = 5;
  ArmyPrototype army;
  army.Units = {"gatewarden_01", "slinger_01", "drumbreaker_01", "reedarcher_01"};
  army.UnitLevels = {level, level, level, level};
  army.HeroUnit = "oda_01";
  army.HeroLevel = army.TowerLevel = level;
  army.TowerUnit = tower;
  return army;
}

}  // namespace

static const std::string& Read(AnyTable& table, const std::string& rows) {
  // No rows make an empty list, which is how the destructor empties a table.
  return table.Read("{\"" + std::string(table.List) + "\": [" + rows + "]}", AnyTable::Absent::Go);
}

BattleTest::BattleTest() {
  LoadSampleTables();
  PvEBattles.Read(R"({"td_pve_battle_data": [{"id": "quiet-field", "stage": "low-crossing",
    "fsm": "Waves/plain", "hintPool": "road", "enemyAi": "timid"}]})",
                  AnyTable::Absent::Stay);
}

BattleTest::~BattleTest() {
  Stage.Cleanup();
  for (AnyTable* table : m_Filled) Read(*table, "");
}

void BattleTest::Fill(AnyTable& table, const std::string& rows) {
  // Noted before the read, so that the table is emptied also when its rows were refused.
  m_Filled.push_back(&table);
  EXPECT_EQ(Read(table, rows), "");
}

void BattleTest::Prepare(uint64_t seed) {
  const AbstractBattlePrototype* field = PvEBattles.Find("quiet-field");
  // Row goes first, then the tests' own field, then what BattleRules finds for the Id; that row
  // must exist, as it is dereferenced. Set Id and Row before this call.
  Stage.BuildBattle(Id, Row ? *Row : Id == QuietField ? *field : *BattleRules::FindRow(Id), 0, seed);
  Stage.SetArmies(engine::Make<ArmyInstance>(Squad("lanternkeep_01"), true),
                  engine::Make<ArmyInstance>(Squad("mossjaw_01"), false));
}

void BattleTest::PrepareCards(ArmySupport player, ArmySupport enemy, int equipOfTowers) {
  Prepare(1);
  // Counts on through both armies, six cards each, so that no uuid from 1 to 12 comes twice.
  int64_t uuid = 0;
  auto army = [&](const std::string& tower, bool isPlayer, ArmySupport support) {
    ArmyPrototype squad = Squad(tower);
    std::vector<std::string> units = squad.Units;
    units.insert(units.end(), {squad.HeroUnit, squad.TowerUnit});
    google::protobuf::RepeatedPtrField<::BattleHero> cards;
    for (const std::string& unit : units) {
      ::BattleHero& card = *cards.Add();
      card.set_herouuid(++uuid);
      card.set_configid(unit);
      card.set_star(1);
      card.set_level(squad.HeroLevel);
    }
    // The tower was put in last, so its card is the one at rbegin; 0 leaves it without gear.
    if (equipOfTowers > 0) {
      ::EquipInfo& equip = *cards.rbegin()->mutable_wearequip();
      equip.set_configid(equipOfTowers);
      equip.set_level(1);
    }
    return engine::Make<ArmyInstance>(StageManager::BuildPlayerArmyByBattleHeroes(cards), isPlayer,
                                      std::move(support));
  };
  Stage.SetArmies(army("lanternkeep_01", true, std::move(player)),
                  army("mossjaw_01", false, std::move(enemy)));
}

void BattleTest::Build(uint64_t seed) {
  Prepare(seed);
  Stage.BuildField();
  Stage.StartGame();
  Stage.PlayerAi->Resume();
}

void BattleTest::BuildQuiet() {
  Prepare(1);
  BeginQuiet();
}

void BattleTest::BeginQuiet() {
  Stage.BuildField();
  Stage.StartGame();
  Stage.PlayerAi->Pause();
  if (Stage.EnemyAi) Stage.EnemyAi->Pause();  // a boss has none
}

void BattleTest::Run(float seconds) {
  // Rounded, as the quotient of two floats may lie just below a whole number, and cutting it off
  // would lose a step.
  for (int steps = engine::RoundToInt(seconds / engine::Battle::StepTime); steps > 0; --steps)
    engine::Battle::Current()->Step();
}

}  // namespace game
