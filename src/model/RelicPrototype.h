/*
 * Describes a relic at one star count, so that a relic has a row for each; RelicData::GetRelicId
 * composes the ids by which they are found.
 */
#pragma once

#include "data/ItemFromParam.h"
#include "data/Table.h"

namespace game {

struct RelicPrototype : engine::Row {
  int Id = Read("id");
  int Suit = Read("suit");
  int Sequence = Read("sequence", 1);
  int Quality = Read("quality", 1);  // the star count this row stands for, 1 to 15
  std::string NameKey = Read("name");
  std::string DesKey = Read("desc");
  std::string Icon = Read("icon");
  // A total, not the step from the star before.
  int Piece = Read("piece");
  std::string LittleIcon = Read("littleIcon");
  std::string BottomIcon = Read("bottomIcon");
  std::vector<ItemFromParam> itemFromParams = Read("relicFrom");
};

extern Table<RelicPrototype> RelicDatas;

}  // namespace game
