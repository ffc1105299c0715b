#pragma once

#include "engine/core/EnumTable.h"

namespace game {

// What a unit strikes with, and what it is made of: so a blow sounds and looks.
ENUM(AttackTag, Unknown, Metal, Fire, Wood, Bone, Stone, Magic);
ENUM(MaterialTag, Unknown, Flesh, Metal, Wood, Stone, Bone, Ethereal);

}  // namespace game
