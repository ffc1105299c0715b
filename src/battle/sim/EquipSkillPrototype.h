#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct EquipSkillPrototype : engine::Row {
  int Id = Read("id");
  int EffectTime = Read("effectTime");
  std::string SkillDesc = Read("equipSkillDesc");
  std::string SkillPrefab = Read("SkillPrefab");

  // In the bundle of such skills, which has no folders.
  std::string TemplateName() const { return SkillPrefab.substr(SkillPrefab.rfind('/') + 1); }
};

extern Table<EquipSkillPrototype> EquipSkillDatas;

}  // namespace game
