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

// The flood gauges of the arena, one for each league. Players stand on them by the level and rank of their
// Kept<ArenaInfo>(). All other planks are held by scarecrows, the strongest highest.
class Arena {
 public:
  explicit Arena(Players& everybody) : m_Everybody(everybody) {}

  static constexpr int TopLeague = 7;

  // On the lowest free plank of the first league. The first one who comes sets it all going.
  void Enter(Player& player);
  // On this plank, or on the nearest free one.
  void Put(Player& player, int league, int rank);

  // Everybody on a gauge, from above.
  std::vector<ArenaRankInfo> Ranks(int league) const;

  // How somebody stood before and after a battle: his rank, or in the top league his points.
  struct Change {
    int Old, New;
  };
  // Who pushes somebody above him takes his plank. Players can read about it.
  Change Push(Player& attacker, int64_t target, bool isWon, int64_t time);

  // What people do, and what paydays bring, up to now.
  void PassTime();

 private:
  std::vector<Player*> Gauge(int league) const;  // by plank; none for a scarecrow
  void Found(int64_t now);
  void PassHour(int64_t hour);
  void Fight(Player& person, engine::Random& random, int64_t hour);
  void Slip(Player& person, int planks);
  void Follow(Player& wim);
  void SortByPoints();

  void Settle();
  void MoveUp();
  void EndSeason();
  void Grow();

  ArenaSeason& Season() { return m_Everybody.Kept<ArenaSeason>(); }
  ArenaResetTime& Times() { return m_Everybody.Kept<ArenaResetTime>(); }

  Players& m_Everybody;
};

// The squad that defends somebody's place: the one that he has chosen, or else his first.
google::protobuf::RepeatedField<int64_t> DefenceOf(Player& player);
// The one that others see, and may fight for fun, when they have met him in such battles.
google::protobuf::RepeatedField<int64_t> SquadOf(Player& player, FormationType type);

int64_t UidOf(const game::ArenaRobotPrototype& scarecrow);

// What sample/server/arena.json says.
const engine::Json& ArenaRules();

}  // namespace server
