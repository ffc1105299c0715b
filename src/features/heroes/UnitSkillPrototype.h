/*
 * Describes a row of the skill table, keyed by a text.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct UnitSkillPrototype : engine::Row {
  std::string Id = Read("id");
  // The lists must be declared before the single fields below, which are filled from them in order
  // of declaration.
  std::vector<std::string> SkillNameList = Read("skillName");
  std::vector<std::string> SkillIconList = Read("skillIcon");
  // The first ones.
  std::string SkillName = SkillNameList.empty() ? "" : SkillNameList[0];
  std::string SkillIcon = SkillIconList.empty() ? "" : SkillIconList[0];
};

extern Table<UnitSkillPrototype, std::string> UnitSkillDatas;

}  // namespace game
