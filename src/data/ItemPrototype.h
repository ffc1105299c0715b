#pragma once

#include "data/CommonParam.h"
#include "data/ItemFromParam.h"
#include "data/Table.h"

namespace game {

struct ItemPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  int SubType = Read("subtype");
  std::string NameKey = Read("name");
  std::string DescKey = Read("desc");
  std::string Icon = Read("icon");
  // Free parameters whose meaning depends on the item's subtype (subtype 2: a number and a unit id).
  std::vector<std::string> Param = Read("para");
  int Quality = Read("qualityLevel");
  std::vector<CommonParam> selectParam = Read("selectPara");
  std::vector<ItemFromParam> itemFromParams = Read("from");

  // Splinters of somebody, and how many it takes to call him.
  bool IsFragment() const { return SubType == 2 || SubType == 3; }
  int FragmentsNeeded() const { return Param.empty() ? 1 : std::max(std::atoi(Param[0].c_str()), 1); }
  // What the bag shows among the things.
  bool IsThing() const { return Type == 7 || Type == 8 || (Type == 2 && !IsFragment()); }
};

extern Table<ItemPrototype> ItemDatas;

}  // namespace game
