#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct ActivitySevenDayPreviewPrototype : engine::Row {
  int Id = Read("id");
  int Round = Read("round");
  int Day = Read("day");
  // One reward as the triple [reward type, id, count].
  std::vector<int> PreviewReward = Read("previewReward");
};

extern Table<ActivitySevenDayPreviewPrototype> ActivitySevenDayPreviewDatas;

}  // namespace game
