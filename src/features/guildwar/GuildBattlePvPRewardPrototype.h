#pragma once

#include "engine/io/Row.h"

namespace game {

struct GuildBattlePvPRewardPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::vector<int> Param = Read("param");
  std::vector<int> Reward = Read("reward");
  std::string TitleDesc = Read("titleDesc");
};

}  // namespace game
