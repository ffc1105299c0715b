/*
 * Reads a string id and two separate lists, skill names and skill icons, from one row.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

struct UnitSkillPrototype : engine::Row {
  std::string Id = Read("id");
  std::vector<std::string> SkillNameList = Read("skillName");
  std::vector<std::string> SkillIconList = Read("skillIcon");
};

}  // namespace game
