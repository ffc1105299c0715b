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
  // What it tells of. Who has not opened that yet doesn't hear it called out.
  std::string Feature = Read("feature");
};

extern Table<GamePushNoticePrototype> GameNoticeDatas;

}  // namespace game
