#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct LevelCurve : engine::Row {
  std::string Id = Read("id");
  std::vector<float> Values = Read("value");  // from level 1 on

  // Beyond its ends it stays as it is there. A curve without values is 1 everywhere.
  float Eval(int level) const;
};

extern Table<LevelCurve, std::string> LevelCurves;

}  // namespace game
