/*
 * Declares a table row of two numbers, typeId and condition.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct ServeCodePrototype : engine::Row {
  int TypeId = Read("typeId");
  int Condition = Read("condition");
};

}  // namespace game
