#pragma once

#include <memory>
#include <string>
#include <vector>

#include "battle/sim/BattleId.h"

namespace game {

struct FormationData;
struct HeroData;
struct RewardData;

// What the screen before a battle has to know of a kind of battle, in one entry of a .cpp file of its
// feature:
//   const BattleMode tower(BattleType::Tower, {.Title = &FloorName, .Enemies = &FloorGuards, …});
struct BattleMode {
  struct Rules {
    std::string (*Title)(const BattleId& id);  // a term
    // Below it: which stage it is, or how many battles are left.
    std::string (*Note)(const BattleId& id) = nullptr;
    int64_t (*RenewedAt)(const BattleId& id) = nullptr;  // for those that come anew, by the server's clock
    std::vector<std::shared_ptr<HeroData>> (*Enemies)(const BattleId& id);
    std::vector<RewardData> (*Rewards)(const BattleId& id) = nullptr;  // what a victory brings now
    std::vector<int> (*Price)(const BattleId& id) = nullptr;           // {kind, id, amount}
    // A term that says why the battle can't begin; "" when it can.
    std::string (*Refusal)(const BattleId& id) = nullptr;
    // For those with a squad of their own: who may come along, and where the squad is kept.
    bool (*MayJoin)(const BattleId& id, const HeroData& card) = nullptr;
    void (*SaveSquad)(const BattleId& id, const FormationData& squad) = nullptr;
  };
  BattleMode(BattleType type, const Rules& rules);
  BattleMode(const BattleMode&) = delete;

  // Throws for a kind of battle that has none.
  static const Rules& Of(BattleType type);
};

}  // namespace game
