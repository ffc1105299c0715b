#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct LevelParam : engine::Row {
  int Id = Read("id");
  int Level = Read("level");
};

struct GuildTechPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Position = Read("position");  // [row, column] of the item in its tree
  int Shelf() const { return Position.empty() ? 1 : Position[0]; }
  int Column() const { return Position.size() < 2 ? 1 : Position[1]; }
  std::vector<LevelParam> NeedLast = Read("needLast");
  std::vector<int> UpCost = Read("upCost");  // price of one diamond donation, a cost triple [type, id, count]
  std::vector<int> UpCost2 = Read("upCost2");
  std::vector<int> UpReward = Read("upReward");
  std::string Icon = Read("icon");
  std::string NameKey = Read("nameKey");
  std::string DescKey = Read("descKey");
  int TimeType = Read("timeType");  // 1: permanent tree; 2: temporary tree; any other value: in neither tree
};

extern Table<GuildTechPrototype> GuildTechPrototypeDatas;

}  // namespace game
