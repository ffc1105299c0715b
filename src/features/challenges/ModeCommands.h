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

// Who is how good at what. Whoever asks may stand last, outside of his place.
extern const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand;

}  // namespace game
