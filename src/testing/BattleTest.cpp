#include "testing/BattleTest.h"

#include "battle/actions/EnemyAiInstance.h"
#include "battle/sim/driver/BattleRows.h"
#include "engine/core/Numbers.h"
#include "engine/scene/Battle.h"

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

void BattleTest::Prepare(uint64_t seed) {
  BattleId id{BattleType::Story, 1, 2, 3};
  Stage.BuildBattle(id, *BattleRows::Find(id), 0, seed);
  Stage.SetArmies(engine::Make<ArmyInstance>(Squad("lanternkeep_01"), true),
                  engine::Make<ArmyInstance>(Squad("mossjaw_01"), false));
}

void BattleTest::Build(uint64_t seed) {
  Prepare(seed);
  Stage.BuildField();
  Stage.StartGame();
  Stage.PlayerAi->Resume();
}

void BattleTest::BuildQuiet() {
  Build(1);
  Stage.PlayerAi->Pause();
  Stage.EnemyAi->Pause();
}

void BattleTest::Run(float seconds) {
  for (int steps = engine::RoundToInt(seconds / engine::Battle::StepTime); steps > 0; --steps)
    engine::Battle::Current()->Step();
}

}  // namespace game
