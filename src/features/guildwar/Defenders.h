#pragma once

#include <memory>
#include <vector>

#include "model/Refusal.h"

class DefenseFormation;

namespace game {

struct GvGNPCPrototype;
struct HeroData;

// What a place in a city can hold: its `type`.
struct Defender {
  enum Kind { None, Guard, Squad };
};

// The guard who belongs to the city; none when nobody is there, or a player's squad.
const GvGNPCPrototype* FindGuard(const ::DefenseFormation& place);
// Somebody else of the player's side fights there already.
bool IsEmbattled(const ::DefenseFormation& place);
Refusal WhyNotAttack(int cityId, const ::DefenseFormation& place);
// All who fight there.
std::vector<std::shared_ptr<HeroData>> CardsIn(const ::DefenseFormation& place);

}  // namespace game
