#pragma once

#include "engine/io/Row.h"

namespace game {

struct GvGSystemPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Para = Read("para");
};

}  // namespace game
