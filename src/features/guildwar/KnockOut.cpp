/*
 * Picks the list inside a message that belongs to a number of guilds. The pointers lead into the
 * caller's message, so changes go straight into it and they must not outlive it. A number such as
 * 32 gives null.
 */
#include "features/guildwar/KnockOut.h"

#include "guild_pvp.pb.h"

namespace game {

Messages<::GuildPvpGuildRankInfo>* GuildsLeft(::GuildPvpRankResponse& season, int guildCount) {
  switch (guildCount) {
    case 16:
      return season.mutable_rank16();
    case 8:
      return season.mutable_rank8();
    case 4:
      return season.mutable_rank4();
    case 2:
      return season.mutable_rank2();
    default:
      return nullptr;
  }
}

google::protobuf::RepeatedField<int>* GuessesThen(::GuessInfo& guesses, int guildCount) {
  switch (guildCount) {
    case 16:
      return guesses.mutable_guessindex16();
    case 8:
      return guesses.mutable_guessindex8();
    case 4:
      return guesses.mutable_guessindex4();
    case 2:
      return guesses.mutable_guessindex2();
    default:
      return nullptr;
  }
}

}  // namespace game
