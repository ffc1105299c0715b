#pragma once

#include <cstdint>
#include <string>

namespace game {

struct GvGTimePrototype;

// When a phase of the present season begins and ends, by the server's clock.
int64_t BeginOfPhase(const GvGTimePrototype& phase);
int64_t EndOfPhase(const GvGTimePrototype& phase);
// As soon as the last phase of this one is over.
int64_t BeginOfNextSeason();
// "1 Dec–3 Dec", its first and its last day by the same clock.
std::string DatesOfPhase(const GvGTimePrototype& phase);
// Whether the player's guild is large enough, and still in the race.
bool TakesPartIn(const GvGTimePrototype& phase);

}  // namespace game
