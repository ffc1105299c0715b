/*
 * Tells the battle system what is special about tower battles: where their row is found, and what
 * a finished one changes in the player's record. Both functions are handed over by a BattleMode
 * built at program start.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/PlayerModes.h"
#include "features/challenges/TowerChallengeBattlePrototype.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"

namespace game {

namespace {

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  // Two steps: ChapterId finds the tower's row, whose Battle is the key in PvEBattles.
  return PvEBattles.Find(TowerChallengeBattleDatas[id.ChapterId].Battle);
}

void Update(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  if (!reply.has_towerinfo()) return;
  PlayerData& player = PlayerData::Get();
  player.Record<PlayerModes>().TowerActivityData = std::make_shared<::TowerInfoResponse>(reply.towerinfo());
  player.OnUpdateTaskCount({ETaskType::BattleTowerSuccess, reply.towerinfo().level()});
}

const BattleMode tower(BattleType::Tower, {.Row = &FindRow, .End = &Update});

}  // namespace

}  // namespace game
