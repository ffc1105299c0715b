/*
 * Ties the Endless battle type to its single row and keeps EndLessActivityData up to date after a
 * battle or a sweep. A reply without endlessinfo changes nothing.
 */
#include "battle.pb.h"
#include "battle/modes/BattleMode.h"
#include "features/challenges/EndLessModePrototype.h"
#include "features/challenges/PlayerModes.h"
#include "model/PlayerData.h"

namespace game {

namespace {

// The id isn't looked at: each endless battle uses row 1.
const AbstractBattlePrototype* FindRow(const BattleId&) {
  return EndLessModeDatas.Find(1);
}

template <class Reply>
void Update(const Reply& reply) {
  if (reply.has_endlessinfo())
    PlayerData::Get().Record<PlayerModes>().EndLessActivityData =
        std::make_shared<::EndlessInfo>(reply.endlessinfo());
}

const BattleMode endless(BattleType::Endless, {.Row = &FindRow,
                                               .End = [](const auto&, const auto& reply) { Update(reply); },
                                               .Sweep = &Update});

}  // namespace

}  // namespace game
