/*
 * A table row whose members fill themselves by key on construction; the table is keyed by string.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct AbilityPrototype : engine::Row {
  std::string Id = Read("id");
  std::string NameLocKey = Read("name");
  std::string DescriptionLocKey = Read("description");
  bool IsBuff = Read("isBuff");
};

extern Table<AbilityPrototype, std::string> Abilities;

}  // namespace game
