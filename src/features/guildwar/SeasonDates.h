#pragma once

#include <cstdint>
#include <string>

namespace game {

struct GvGTimePrototype;

// When a phase of the present season begins and ends, by the server's clock.
int64_t BeginOfPhase(const GvGTimePrototype& phase);
int64_t EndOfPhase(const GvGTimePrototype& phase);
// "12.1-12.3", in UTC.
std::string DatesOfPhase(const GvGTimePrototype& phase);

}  // namespace game
