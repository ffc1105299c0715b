#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct GvGSystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

extern Table<GvGSystemPrototype> GvGSystemDatas;

// The number that a row holds.
inline int WarRule(int id) {
  return GvGSystemDatas[id].Para.at(0);
}

}  // namespace game
