#include "battle/report/BattleRecording.h"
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
  std::vector<uint64_t> states[2];
  for (auto& course : states) {
    Build(7);
    for (int second = 0; second < 90; ++second) {
      Run(1);
      course.push_back(HashOfBattle());
    }
    Stage.Cleanup();
    Frame();
  }
  for (size_t second = 0; second < states[0].size(); ++second)
    ASSERT_EQ(states[0][second], states[1][second]) << "in second " << second;
}

}  // namespace
}  // namespace game
