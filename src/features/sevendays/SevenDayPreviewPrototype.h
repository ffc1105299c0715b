#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct SevenDayPreviewPrototype : engine::Row {
  int Id = Read("id");
  int Round = Read("round");
  int Day = Read("day");
  // One reward as the triple [reward type (ERewardType), reward id, count].
  std::vector<int> PreviewReward = Read("previewReward");
};

extern Table<SevenDayPreviewPrototype> SevenDayPreviewDatas;          // of the player's first week
extern Table<SevenDayPreviewPrototype> ActivitySevenDayPreviewDatas;  // of the event

}  // namespace game
