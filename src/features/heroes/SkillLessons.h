#pragma once

#include <vector>

namespace game {

struct UnitPrototype;

// The rows of a unit that bring something new of a skill: the first one teaches it, those of higher stars
// improve it.
std::vector<const UnitPrototype*> SkillLessons(const UnitPrototype& unit, size_t skill);

}  // namespace game
