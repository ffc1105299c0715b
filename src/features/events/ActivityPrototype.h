#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ActivityPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");  // 4 marks an entry of the seven-day activity
  int Round = Read("round");
  std::string ActivityName = Read("activityName");
  std::string ActivityDesc = Read("activityDesc");
};

extern Table<ActivityPrototype> ActivityPrototypeDatas;

}  // namespace game
