#pragma once

#include "server/WarRound.h"

class GuildPvpRankResponse;

namespace server {

// The guild war: seasons of four weeks, one after another. In the first half each guild meets four others;
// the sixteen best play on until one is left. The constructor plays all that has happened since the last
// call.
class War {
 public:
  explicit War(Players& everybody);

  ::KeptWar& Kept;

  const game::GvGTimePrototype& Phase() const;
  // The round in which a guild is now; none on days of rest, or when it is out.
  ::KeptRound* FindRound(int64_t guild) const;
  // Whether the player's card is needed in one of his squads until that round is over.
  bool Needs(Player& player, int64_t card) const;

  // All that take part, the best first, by what they won before a phase.
  std::vector<::GuildPvpRank> Standing(int beforePhase) const;
  // What a guild has won in the first half, against whom, and who is left in the second.
  ::GuildPvpRankResponse SeasonOf(int64_t guild) const;
  // Until then one may guess who wins the present phase.
  int64_t GuessingEnds() const;

 private:
  void BeginSeason(int64_t time);
  void PlayUntilNow();
  void BeginRounds();
  void EndPhase();
  void PayRounds();
  void BeginBracket(const std::vector<int64_t>& guilds);
  void Decide(::KeptBracket& bracket);
  void PayGuesses();
  void EndSeason(int64_t winner);
  void AddGlory(const std::vector<int64_t>& best);

  int64_t BeginOf(const game::GvGTimePrototype& phase) const;
  int64_t EndOf(const game::GvGTimePrototype& phase) const;
  bool HasEnded(int phase) const;
  ::KeptRound* FindRound(int64_t guild, int phase) const;
  int64_t RivalOf(int64_t guild, int phase) const;  // 0 for none
  int PointsOf(int64_t guild, int phase) const;
  int ResultOf(int64_t guild, int phase) const;

  Players& m_Everybody;
};

}  // namespace server
