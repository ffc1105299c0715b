#include "battle/sim/driver/BattleRows.h"
#include "data/SystemPrototype.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"

namespace game {

float ArenaPvPBattlePrototype::TowerFallsAfter() const {
  constexpr int longestBattle = 52;
  return static_cast<float>(SystemPara(longestBattle));
}

namespace {

using Row = const AbstractBattlePrototype*;

// By the level of the arena, or, above 1000, by the robot whom the player meets there.
const BattleRows arena(BattleType::Arena, [](const BattleId& id) -> Row {
  constexpr int lastLevel = 1000, numbersOfARobot = 10000;
  return ArenaPvPBattleDatas.Find(id.ChapterId > lastLevel
                                      ? ArenaRobotDatas[id.ChapterId / numbersOfARobot].PvpBattleId
                                      : ArenaDatas[id.ChapterId].BattleStage);
});

Row FindTrial(const BattleId&) {
  return ArenaPvPBattleDatas.Find(ArenaDatas[1].BattleStage);
}
const BattleRows trial(BattleType::TestBattle, &FindTrial);
const BattleRows friendly(BattleType::TestFriendBattle, &FindTrial);

}  // namespace

}  // namespace game
