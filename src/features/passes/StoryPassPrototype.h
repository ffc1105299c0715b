#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct StoryPassPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> requiredStage = Read("requiredStage");  // the story stage to clear: [chapter, area, stage]
  std::vector<int> NormalReward = Read("NormalReward");
  std::vector<int> HighReward = Read("HighReward");
  std::string NormalRewardIcon = Read("NormalRewardIcon");
  std::string HighRewardIcon = Read("HighRewardIcon");
  int Stage = Read("stage");
};

extern Table<StoryPassPrototype> StoryPassDatas;

}  // namespace game
