#pragma once

#include "arena.pb.h"
#include "formation.pb.h"
#include "seasons.pb.h"
#include "server/Players.h"

namespace engine {
class Random;
}
namespace game {
struct ArenaRobotPrototype;
}

namespace server {

// The arena: who has which rank in each league. Players have the level (their league) and rank of their
// Kept<ArenaInfo>(). All other ranks are held by scarecrows (ArenaRobotPrototype), the strongest highest.
class Arena {
 public:
  explicit Arena(Players& everybody) : m_Everybody(everybody) {}

  static constexpr int TopLeague = 7;

  // Gives the player the lowest free rank of the first league. The first player starts the first season.
  void Enter(Player& player);
  // Gives the player this rank, or the nearest free one.
  void Put(Player& player, int league, int rank);

  // Everybody in a league, the best first.
  std::vector<ArenaRankInfo> Ranks(int league) const;

  // How somebody stood before and after a battle: his rank, or in the top league his points.
  struct Change {
    int Old, New;
  };
  // A won battle against somebody with a better rank swaps the two. Players find it in their reports.
  Change Push(Player& attacker, int64_t target, bool isWon, int64_t time);

  // Plays the inhabitants' battles since the last call, and the paydays in between.
  void PassTime();

 private:
  std::vector<Player*> PlayersByRank(int league) const;  // none for a scarecrow
  void Found(int64_t now);
  void PassHour(int64_t hour);
  void Fight(Player& person, engine::Random& random, int64_t hour);
  void Slip(Player& person, int count);
  void Follow(Player& newcomer);
  void SortByPoints();

  void Settle();
  void MoveUp();
  void EndSeason();
  void Crown(const std::vector<Player*>& players);  // the best first
  void Grow();

  ArenaSeason& Season() { return m_Everybody.Kept<ArenaSeason>(); }
  ArenaResetTime& Times() { return m_Everybody.Kept<ArenaResetTime>(); }

  Players& m_Everybody;
};

// The squad that defends somebody's place: the one that he has chosen, or else his first.
google::protobuf::RepeatedField<int64_t> DefenceOf(Player& player);
// The squad for a kind of battle, which others see in his profile and may fight in a duel.
google::protobuf::RepeatedField<int64_t> SquadOf(Player& player, FormationType type);

int64_t UidOf(const game::ArenaRobotPrototype& scarecrow);

// What sample/server/arena.json says.
const engine::Json& ArenaRules();

}  // namespace server
