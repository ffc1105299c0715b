#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

ENUM(EAuraType, INVALID, ACTIVE_SKILL, SOLDIER_PASSIVE_SKILL, HERO_PASSIVE_SKILL, TOWER_PASSIVE_SKILL,
     SOLDIER_HERO_PASSIVE_SKILL, ALL_PASSIVE_SKILL);

// When an aura or a piece of equipment acts.
ENUM(EAuraAffectType, INVALID, onspawn, onattack, ondeath, oncrit, onhurt);

struct AuraPrototype : engine::Row {
  int Id = Read("id");
  int Type = Read("type");
  int MaxLevel = Read("maxLevel");
  EAuraType AuraType = Read("EAuraType", EAuraType());
  // Experience needed to go from level L to level L + 1 is CostNum[L] (entry 0 is the cost of level 1).
  std::vector<int> CostNum = Read("costNum");
  EAuraAffectType AuraAffectType = Read("EAuraTypeTime", EAuraAffectType());
  // Ability template name for each level: entry L − 1 for level L.
  std::vector<std::string> LevelTemplates = Read("auraPrefabList");
  int SkillType = Read("skillType");
  std::string Icon = Read("icon");
  std::string NameKey = Read("name");
  std::string DesKey = Read("desc");
};

extern Table<AuraPrototype> AuraDatas;

}  // namespace game
