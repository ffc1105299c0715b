/*
 * Ties the Boss battle type to its row lookup and to what happens to the player's boss state after
 * a battle. Ending a battle and sweeping share Update, which replaces BossActivityData with the
 * reply's state.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "features/challenges/BossLevelPrototype.h"
#include "features/challenges/PlayerModes.h"
#include "model/PlayerData.h"
#include "model/TaskProgress.h"

namespace game {

namespace {

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  return BossLevelDatas.Find(id.ChapterId);
}

// A reply without bossinfo leaves the old state as it was.
template <class Reply>
void Update(const Reply& reply) {
  if (reply.has_bossinfo())
    PlayerData::Get().Record<PlayerModes>().BossActivityData =
        std::make_shared<::BossInfoResponse>(reply.bossinfo());
}

const BattleMode boss(BattleType::Boss, {.Row = &FindRow,
                                         .Task = ETaskType::BattleBoss,
                                         .End = [](const auto&, const auto& reply) { Update(reply); },
                                         .Sweep = &Update});

}  // namespace

}  // namespace game
