#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// The currencies of the older tables. A price in units is paid in cards of one unit.
ENUM(ResourceType, none, gold, gem, energy, money, unit);

}  // namespace game
