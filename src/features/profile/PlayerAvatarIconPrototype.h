/*
 * Each field of a row is read, in the order of declaration, from the column that its own
 * initializer names.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct PlayerAvatarIconPrototype : engine::Row {
  int Id = Read("id");
  std::string BgIcon = Read("bgIcon");
  std::string FgIcon = Read("fgIcon");
  int Sort = Read("sort");
  int LimitType = Read("limitType", 1);
  std::string Desc = Read("desc");
};

extern Table<PlayerAvatarIconPrototype> PlayerAvatarIconDatas;

}  // namespace game
