/*
 * Describes a row of RelicStarAblityDatas, which is keyed by Id; the members are filled from the
 * named columns, in the order declared, when it is constructed.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RelicStarAblityPrototype : engine::Row {
  int Id = Read("id");
  int SuitID = Read("suitid");
  int requiredStars = Read("requiredStars");
  std::vector<int> Ability = Read("ability");
  std::string Desc = Read("desc");
  std::string Race = Read("race");
  std::string SuitName = Read("suitname");
  int Suitnum = Read("suitnum");
};

extern Table<RelicStarAblityPrototype> RelicStarAblityDatas;

}  // namespace game
