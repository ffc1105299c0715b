#pragma once

#include "engine/core/Class.h"

namespace engine {
class SceneObject;
}

// MANAGER(ShopManager) in ShopManager.cpp, in place of REGISTER: the game then has one from its start until
// it ends or reloads.
#define MANAGER(Type) \
  REGISTER(Type)      \
  [[maybe_unused]] static const bool Is##Type##AManager = ::game::JoinManagers(#Type);

namespace game {

bool JoinManagers(const char* className);
// Each on an object of its own, in the order of their names: their OnCreate can't count on each other.
void CreateManagers(engine::SceneObject* parent);

}  // namespace game
