/*
 * Rows of the design table that tells what each level of the job board brings.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct BountyLevelPrototype : engine::Row {
  int Id = Read("id");
  // A grade of stars, then a count.
  std::vector<int> LevelUpRequire = Read("levelUpRequire");
  std::vector<int> RandomStars = Read("randomStars");
  int MaxLimit = Read("maxLimit");
};

extern Table<BountyLevelPrototype> BountyLevelDatas;

}  // namespace game
