#pragma once

#include "guilds.pb.h"
#include "server/Players.h"
#include "war.pb.h"

namespace game {
struct GvGTimePrototype;
}

namespace server {

// The rules in sample/server/war.json.
const engine::Json& WarRules();

// None when it has gone meanwhile.
::KeptGuild* FindGuild(Players& everybody, int64_t uuid);
// The squads of inhabitants, one of each.
std::vector<::DefenseFormation> SquadsOf(Players& everybody, const ::KeptGuild& guild);
// How well a squad fights: the mean level of its cards, less for each fight that it has won.
double StrengthOf(const ::DefenseFormation& squad);
double ChanceToWin(double ours, double theirs);

// A round of the guild war: two guilds and nine cities. Inhabitants fight by the clock, also while nobody
// looks.
class WarRound {
 public:
  WarRound(Players& everybody, ::KeptRound& kept);

  void Begin(const game::GvGTimePrototype& phase, int64_t seasonStart, const ::KeptGuild& red,
             const ::KeptGuild& blue);
  void PlayUntil(int64_t time);

  // The guild that owns a city, also if it has just taken it and not moved in yet; 0 for none.
  int64_t HolderOf(int cityId) const;
  bool CanReach(int64_t guild, int cityId) const;
  bool IsShut(int cityId) const;
  ::GuildCityInfo& DefenceOf(int cityId) const;
  // None when the city has no such place.
  ::DefenseFormation* FindPlace(int cityId, int placeId) const;

  // A squad takes a free place. The city is its guild's from now on.
  void MoveIn(int64_t guild, int cityId, int placeId, const ::DefenseFormation& squad);
  // It goes home.
  void Leave(int cityId, int placeId);
  // All squads of somebody who leaves the guild.
  void LeaveAll(int64_t uid);
  // Somebody attacks it, and until then nobody else can; 0 when that is over.
  void SetFight(int cityId, int placeId, int64_t end);
  // It is beaten, and goes home. Once the city is empty, the winners have some minutes to move in.
  void Beat(int64_t winners, int cityId, int placeId);
  // Reports a victory, and counts it for the season's list. `wins` is how many the squad has won in a row.
  void CountVictory(int64_t guild, int64_t uid, const std::string& name, int wins);

  // To the players of both guilds: who is where, and what was reported since.
  void Tell();
  // The players of both guilds who are there.
  std::vector<Player*> Present() const;
  // To all of them.
  void Push(const std::string& name, const google::protobuf::Message& message) const;

 private:
  void PlayHour();
  // Of those who never came back from a fight. Answers whether there were any.
  bool EndLateFights();
  void Act(int64_t guild, ::DefenseFormation squad);
  // Whether it can move in.
  bool Attack(int64_t guild, const ::DefenseFormation& squad, int cityId);
  void Pay(bool isLast);
  void AddRecord(int type, const std::vector<std::string>& parameters);
  void Count(int cityId);
  ::GuildCity& City(int cityId) const;
  ::GuildPvpInfoResponse& Seen() const { return *m_Kept.mutable_seen(); }

  Players& m_Everybody;
  ::KeptRound& m_Kept;
  int64_t m_Now;  // also while the past is played
};

}  // namespace server
