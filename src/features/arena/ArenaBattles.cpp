#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "data/SystemPrototype.h"
#include "features/arena/ArenaPrototype.h"
#include "features/arena/ArenaPvPBattlePrototype.h"
#include "features/arena/ArenaRobotPrototype.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"

namespace game {

float ArenaPvPBattlePrototype::TowerFallsAfter() const {
  constexpr int longestBattle = 52;
  return static_cast<float>(SystemPara(longestBattle));
}

namespace {

// By the level of the arena, or, above 1000, by the robot whom the player meets there.
const AbstractBattlePrototype* FindRow(const BattleId& id) {
  constexpr int lastLevel = 1000, numbersOfARobot = 10000;
  return ArenaPvPBattleDatas.Find(id.ChapterId > lastLevel
                                      ? ArenaRobotDatas[id.ChapterId / numbersOfARobot].PvpBattleId
                                      : ArenaDatas[id.ChapterId].BattleStage);
}

const AbstractBattlePrototype* FindTrial(const BattleId&) {
  return ArenaPvPBattleDatas.Find(ArenaDatas[1].BattleStage);
}

void CountVictory(const ::BattleEndRequest& report, const ::BattleEndResponse&) {
  if (report.iswin()) PlayerData::Get().OnUpdateTaskCount({ETaskType::ArenaBattle});
}

const BattleMode arena(BattleType::Arena, {.Row = &FindRow, .End = &CountVictory});
const BattleMode trial(BattleType::TestBattle, {.Row = &FindTrial});
const BattleMode friendly(BattleType::TestFriendBattle, {.Row = &FindTrial});

}  // namespace

}  // namespace game
