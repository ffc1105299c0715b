#pragma once

#include "data/CommonParam.h"
#include "data/Table.h"

namespace game {

struct UnitCardPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  int QualityLevel = Read("qualityLevel");  // box quality 1 to 4, which selects the box's frame and card art
  int Camp = Read("camp");  // race of the box: 0 none, 1 human, 2 orc, 3 elf, 4 evil, 5 ice, 10 mixed
  int Icon = Read("icon");
  int Stars = Read("stars");
  std::string Name = Read("name");
  std::string Desc = Read("desc");
  std::vector<int> Reward = Read("reward");
  std::vector<CommonParam> m_CommonParam = Read("para");
};

extern Table<UnitCardPrototype> UnitCardDatas;

}  // namespace game
