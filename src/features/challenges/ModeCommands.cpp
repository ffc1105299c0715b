/*
 * Defines the command that asks for a ranking by "rank.info".
 */
#include "features/challenges/ModeCommands.h"

#include "rank.pb.h"

namespace game {

const Command<RankInfoRequest, RankInfoResponse> GetRankInfoCommand("rank.info");

}  // namespace game
