#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RelicAttrParam : engine::Row {
  int AttrType = Read("attrType");
  int AttrPercent = Read("attrPercent");  // thousandths
};

struct RelicLevelPrototype : engine::Row {
  int Id = Read("id");  // the relic level the row describes, 1 to 100
  int Cost = Read("cost");
  int RequiredStars = Read("requiredStars");
  std::vector<RelicAttrParam> Relic1AttrParam = Read("levelAttr01");
  std::vector<RelicAttrParam> Relic2AttrParam = Read("levelAttr02");
  std::vector<RelicAttrParam> Relic3AttrParam = Read("levelAttr03");
  std::vector<RelicAttrParam> Relic4AttrParam = Read("levelAttr04");
  std::vector<RelicAttrParam> Relic5AttrParam = Read("levelAttr05");

  // What it gives to the relic of a place in its suit, counted from 1.
  const std::vector<RelicAttrParam>& AttributesAt(int place) const;
};

extern Table<RelicLevelPrototype> RelicLevelDatas;

}  // namespace game
