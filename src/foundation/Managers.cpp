/*
 * Collects manager class names and later creates an object for each.
 */
#include "foundation/Managers.h"

#include "engine/core/Console.h"
#include "engine/scene/SceneObject.h"

namespace game {

namespace {

// Static inside a function, so the set exists whenever the first MANAGER line joins, in whatever
// order the files are initialised.
std::set<std::string>& Names() {
  static std::set<std::string> names;
  return names;
}

}  // namespace

bool JoinManagers(const char* className) {
  return Names().insert(className).second;
}

void CreateManagers(engine::SceneObject* parent) {
  for (const std::string& name : Names())
    engine::Guarded([&] { engine::SceneObject::Create("__" + name + "__", parent)->Add(name); });
}

}  // namespace game
