#pragma once

#include "battle/sim/driver/StageManager.h"
#include "battle/sim/unit/UnitInstance.h"
#include "testing/GameTest.h"

namespace game {

class AnyTable;

// Battles of the sample game, without a screen, with the same squad on both sides. If not said otherwise
// they are fought on a field of the tests' own, where nobody comes uncalled: the battle "quiet-field".
class BattleTest : public GameTest {
 protected:
  BattleTest();
  ~BattleTest() override;

  StageManager& Stage = *StageManager::Instance();

  // The battle that is fought, and its row; none is the one that belongs to the Id.
  static constexpr BattleId QuietField{BattleType::Story, 1, 2, 3};  // in the place of 1-8
  BattleId Id = QuietField;
  const AbstractBattlePrototype* Row = nullptr;

  // The driver has the battle and both armies, as before its screen opens.
  void Prepare(uint64_t seed);
  // Prepares the squads as a server sends them, with cards and what stands by them.
  void PrepareCards(ArmySupport player = {}, ArmySupport enemy = {}, int equipOfTowers = 0);
  // Until it begins. Both minds play.
  void Build(uint64_t seed);
  // Until it begins, and nobody calls anybody.
  void BuildQuiet();
  // What is prepared begins in that way.
  void BeginQuiet();
  void Run(float seconds);

  // For tables that the sample leaves empty. They are empty again after the test.
  void Fill(AnyTable& table, const std::string& rows);

 private:
  std::vector<AnyTable*> m_Filled;
};

}  // namespace game
