/*
 * Finds the battle for a race and floor of a camp, and takes in the camp's new state once a battle
 * has ended.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/CampChallengeBattlePrototype.h"
#include "features/challenges/PlayerModes.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"

namespace game {

namespace {

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  // ChapterId carries the race here and AreaId the floor.
  const auto* challenge = FindCampChallengeBattlePrototype(id.ChapterId, id.AreaId);
  return challenge ? PvEBattles.Find(challenge->Battle) : nullptr;
}

void Update(const ::BattleEndRequest&, const ::BattleEndResponse& reply) {
  if (!reply.has_campinfo()) return;
  PlayerData& player = PlayerData::Get();
  auto& modes = player.Record<PlayerModes>();
  // UpdateCampInfo takes a list, so the one camp is wrapped in it.
  Messages<::CampInfo> camps;
  *camps.Add() = reply.campinfo();
  modes.UpdateCampInfo(camps);
  if (!modes.CampActivityData) return;
  // Goes through the camps after the update above, so the levels are the new ones: camplevel 4
  // reports 3.
  for (const ::CampInfo& known : modes.CampActivityData->campinfo())
    player.OnUpdateTaskCount({ETaskType::BattleCampSuccess, known.camplevel() - 1, known.campid()});
}

const BattleMode camp(BattleType::CampChallenge, {.Row = &FindRow, .End = &Update});

}  // namespace

}  // namespace game
