/*
 * Describes the cities of the guild war as rows of a table. Each field is filled from the column
 * named beside it while the row is constructed, so both names must match the data.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGCityPrototype : engine::Row {
  int Id = Read("id");
  int MaxCount = Read("MaxCount");
  std::vector<int> ConnectCitys = Read("ConnectCitys");
  std::vector<int> BuffList = Read("BuffList");
  std::vector<int> ProtectNpcList = Read("ProtectNpcList");
  int Sort = Read("Sort");
  int IconType = Read("IconType");
  std::string Name = Read("name");
  std::vector<int> Products = Read("products");
  int Score = Read("score");
};

extern Table<GvGCityPrototype> GvGCityDatas;

}  // namespace game
