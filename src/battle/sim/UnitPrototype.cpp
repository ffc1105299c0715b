#include "battle/sim/UnitPrototype.h"

namespace game {

// Whoever has no role that we know stands in front.
UnitRole UnitPrototype::RoleOf(const std::string& name) {
  auto role = engine::FindEnum<game::UnitRole>(name);
  return role && engine::IsDefined(*role) ? *role : game::UnitRole::Tank;
}

}  // namespace game
