#pragma once

#include "foundation/TimeUtils.h"
#include "net/Command.h"
#include "rank.names.h"

namespace game {

// How the player stands in a challenge begins anew each day, also for who has stayed in the game: asks when
// the last answer is none or out of date.
template <class Info>
void WhenTodayIsKnown(const std::shared_ptr<Info>& today, const Command<Nothing, Info>& ask,
                      engine::Callback<> then) {
  if (today && TimeUtils::IsAhead(today->nextresettime())) return then();
  ask.Send({engine::Nobody, [then](const Info&) { then(); }});
}

// The best players of a ranking. The player's own entry may come once more at the end.
extern const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand;

}  // namespace game
