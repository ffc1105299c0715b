/*
 * Describes one social reward, each field read from the named column.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct SocialRewardPrototype : engine::Row {
  std::string Id = Read("id");
  int SpForReward = Read("sp");
  std::vector<std::string> Chests = Read("chest");
};

}  // namespace game
