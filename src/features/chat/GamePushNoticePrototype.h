#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GamePushNoticePrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  std::string DescKey = Read("desc");
  // Row parameters; row 6 holds the minimum star in its first element.
  std::vector<std::string> Param = Read("para");
};

extern Table<GamePushNoticePrototype> GameNoticeDatas;

}  // namespace game
