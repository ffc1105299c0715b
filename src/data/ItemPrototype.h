#pragma once

#include "data/CommonParam.h"
#include "data/Table.h"
#include "features/cardup/ItemFromParam.h"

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
};

extern Table<ItemPrototype> ItemDatas;

}  // namespace game
