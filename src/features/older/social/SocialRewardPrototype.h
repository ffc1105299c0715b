#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SocialRewardPrototype : engine::Row {
  std::string Id = Read("id");
  int SpForReward = Read("sp");
  std::vector<std::string> Chests = Read("chest");
};

extern Table<SocialRewardPrototype, std::string> SocialRewards;

// The first one that needs at least so many points and is not claimed.
const SocialRewardPrototype* FindNextSocialReward(int points, const std::vector<std::string>& claimed);

}  // namespace game
