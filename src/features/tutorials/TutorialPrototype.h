#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct TutorialPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> StepList = Read("steps");
  bool HelpsInBattle = Read("helpsInBattle");
  std::string Feature = Read("feature");  // that it explains, or that brings what it explains; "" is none
};

extern Table<TutorialPrototype> TutorialDatas;

}  // namespace game
