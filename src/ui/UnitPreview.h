#pragma once

#include <string>

namespace engine {
class SceneObject;
}

namespace game {

struct UnitPrototype;

// A unit that stands on a screen, only to be looked at. It replaces the one that the parent had, if that is
// another; the parent says how large it is, and which way it looks. Who flies can do so lower than in a
// battle, where he would hang behind what lies above him.
void AddUnitPreview(engine::SceneObject* parent, const UnitPrototype& unit, const std::string& skin = "",
                    float fliesLowerBy = 0);

}  // namespace game
