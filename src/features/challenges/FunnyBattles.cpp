/*
 * Finds the battle for a funny challenge and floor, and takes over the state that comes with the
 * end of a battle or a sweep. A reply without funnyinfo leaves the old one.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "battle/sim/PvEBattlePrototype.h"
#include "features/challenges/FunnyChallengeBattlePrototype.h"
#include "features/challenges/PlayerModes.h"
#include "model/PlayerData.h"

namespace game {

namespace {

const AbstractBattlePrototype* FindRow(const BattleId& id) {
  // The other way round than for the camps: AreaId is the challenge and ChapterId the floor.
  const auto* challenge = FinFunnyChallengeBattlePrototype(id.AreaId, id.ChapterId);
  return challenge ? PvEBattles.Find(challenge->Battle) : nullptr;
}

template <class Reply>
void Update(const Reply& reply) {
  if (reply.has_funnyinfo())
    PlayerData::Get().Record<PlayerModes>().FunnyActivityData =
        std::make_shared<::FunnyInfoResponse>(reply.funnyinfo());
}

const BattleMode funny(BattleType::Funny, {.Row = &FindRow,
                                           .End = [](const auto&, const auto& reply) { Update(reply); },
                                           .Sweep = &Update});

}  // namespace

}  // namespace game
