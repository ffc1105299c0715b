#include "battle/sim/UnitPrototype.h"
#include "engine/scene/Battle.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

struct BattleSimTest : BattleTest {
  void Play() {
    constexpr float tooLong = 900;
    while (Stage.CurrentBattle->IsRunning && Stage.CurrentBattle->GameDuration() < tooLong)
      engine::Battle::Current()->Step();
  }
  // Where everybody stands, and how.
  std::string State() const {
    std::string state;
    for (const ArmyInstance* army : {Stage.PlayerArmy.Get(), Stage.EnemyArmy.Get()}) {
      state += std::to_string(army->CurrentResources);
      for (const auto& unit : army->Units())
        if (unit && unit->View())
          state +=
              " " + unit->Prototype->Id + std::to_string(unit->PositionX()) + std::to_string(unit->Life());
    }
    return state;
  }
};

TEST_F(BattleSimTest, ABattleIsFoughtToItsEnd) {
  Build(1);
  Play();
  const BattleInstance& battle = *Stage.CurrentBattle;
  ASSERT_FALSE(battle.IsRunning);
  EXPECT_NE(Stage.PlayerArmy->Dead, Stage.EnemyArmy->Dead);
  EXPECT_EQ(battle.Win, Stage.EnemyArmy->Dead);
  EXPECT_GT(battle.GameDuration(), 30);
  EXPECT_FALSE(battle.UnitKilledCountMap.IsEmpty());
  EXPECT_FALSE(battle.PlayerUnitDamageCountMap.IsEmpty());
  EXPECT_FALSE(battle.PlayerResUpgradeMap.IsEmpty());
  Stage.Cleanup();
  EXPECT_FALSE(engine::Battle::Current());
}

TEST_F(BattleSimTest, TheSameSeedGivesTheSameBattle) {
  std::vector<std::string> states[2];
  for (auto& course : states) {
    Build(7);
    for (int second = 0; second < 90; ++second) {
      Run(1);
      course.push_back(State());
    }
    Stage.Cleanup();
    Frame();
  }
  for (size_t second = 0; second < states[0].size(); ++second)
    ASSERT_EQ(states[0][second], states[1][second]) << "in second " << second;
}

}  // namespace
}  // namespace game
