#pragma once

#include "protocol/MessageList.h"

class GuessInfo;
class GuildPvpGuildRankInfo;
class GuildPvpRankResponse;

namespace google::protobuf {
template <class Number>
class RepeatedField;
}

namespace game {

// The second half of a season, by the number of guilds that are left: 16, 8, 4 or 2. None for another number.
Messages<::GuildPvpGuildRankInfo>* GuildsLeft(::GuildPvpRankResponse& season, int guildCount);
// The places on which a player has bet then.
google::protobuf::RepeatedField<int>* GuessesThen(::GuessInfo& guesses, int guildCount);

}  // namespace game
