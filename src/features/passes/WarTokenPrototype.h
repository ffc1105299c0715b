#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct WarTokenPrototype : engine::Row {
  int Id = Read("id");
  int NeedExp = Read("NeedExp");
  std::vector<int> NormalReward = Read("NormalReward");
  std::vector<int> HighReward = Read("HighReward");
  // 1: the level's free rewards appear in the free showcase of the dialog.
  int NormalShow = Read("NormalShow");
  int HighShow = Read("HighShow");  // 1: the level's premium rewards appear in the premium showcase
  int Stage = Read("stage");
  int Level = Read("level");  // the pass level, from 1 upward within a stage
  int NormalSort = Read("normalSort");
  int HighSort = Read("highSort");
};

extern Table<WarTokenPrototype> WarTokenDatas;

std::vector<const WarTokenPrototype*> FindWarTokenPrototypeList(int stage);

}  // namespace game
