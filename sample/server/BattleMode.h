#pragma once

#include "battle.pb.h"
#include "features/campaign/StoryStages.h"
#include "server/Player.h"

namespace server {

// What a kind of battle asks and brings, in one entry of any .cpp file of the server:
//   const BattleMode tower(TOWER, {.Begin = &SendGuards, .End = &OpenNextFloor});
class BattleMode {
 public:
  struct Steps {
    // May refuse, take a price, and send enemies. Without any, they are those of the battle's row.
    void (*Begin)(Player& player, const BattleStartRequest& request, BattleStartResponse& reply) = nullptr;
    // For what a battle takes at its beginning, such as one of the day's attempts: `battles` is 1 then, and
    // -1 when the game never got there.
    void (*Count)(Player& player, const BattleStartRequest& begun, int battles) = nullptr;
    // Whether the player has come so far. What lies beyond can be tried, but brings nothing.
    bool (*IsReached)(Player& player, const BattleStartRequest& begun) = nullptr;
    // `begun` is the request by which it began.
    void (*End)(Player& player, const BattleStartRequest& begun, const BattleEndRequest& report,
                BattleEndResponse& reply);
    // The rewards of one that was won before. Other kinds refuse it.
    void (*Sweep)(Player& player, const BattleSweepRequest& request, BattleSweepResponse& reply) = nullptr;
    // It costs nothing, so that nothing is found there, either, and nobody remembers it.
    bool IsForFun = false;
  };
  BattleMode(BattleType type, const Steps& steps);

  // Refuses a kind that has no entry.
  static const Steps& Of(BattleType type);
};

// For Begin: a card of the server's own, those of a challenge, whose stars bring them skins, too, and those
// of a player.
BattleHero& AddEnemy(const std::string& unit, int level, int star, BattleStartResponse& reply);
void AddMonsters(const std::vector<game::StoryEnemy>& monsters, BattleStartResponse& reply);
void AddCards(Player& owner, const google::protobuf::RepeatedField<int64_t>& uuids,
              google::protobuf::RepeatedPtrField<BattleHero>& cards);
// Whether a squad can defend a place: whoever attacks wins by bringing its tower down.
bool CanDefend(Player& owner, const google::protobuf::RepeatedField<int64_t>& squad);

// The player went before the end, or his game did. It counts as lost, and brings nothing.
bool WasLeft(const BattleEndRequest& report);

// For what the player can read about himself.
void RememberBattle(Player& player, const BattleEndRequest& battle);

}  // namespace server
