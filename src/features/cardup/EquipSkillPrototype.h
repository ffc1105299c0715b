/*
 * Reads one gear skill row and declares EquipSkillDatas, the table that DesignTables.cpp defines
 * for such rows.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct EquipSkillPrototype : engine::Row {
  int Id = Read("id");
  int EffectTime = Read("effectTime");
  std::string SkillDesc = Read("equipSkillDesc");
  std::string SkillPrefab = Read("SkillPrefab");
};

extern Table<EquipSkillPrototype> EquipSkillDatas;

}  // namespace game
