#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct AttrParam : engine::Row {
  int AttrId = Read("attrId");
  int AttrNum = Read("attrNum");  // thousandths
};

struct SkillParam : engine::Row {
  int EquipLevel = Read("equipLevel");
  int UnlockSkillId = Read("unlockSkillId");
};

struct EquipPrototype : engine::Row {
  int Id = Read("id");
  int ExclusiveType = Read("exclusiveType");
  // Unit types (UnitType: 1 hero, 2 tower, 3 unit) for type 1, base unit ids for type 2.
  std::vector<int> ExclusivePara = Read("exclusivePara");
  // The attributes the piece raises: attribute key (HeroDataKey, 1-10) and base rate in thousandths.
  std::vector<AttrParam> AttrList = Read("attrList");
  std::vector<std::string> AttrGrowth = Read("attrGrowth");
  int MaxLevel = Read("MaxLevel");
  std::vector<SkillParam> SkillList = Read("unlockSkillList");
  std::string NameKey = Read("nameKey");
  std::string DesKey = Read("descKey");
  std::vector<std::string> IconList = Read("Icon");
  int IsShow = Read("isShow");  // 0 = nobody can get the piece yet, and its page says so
  std::string BelongDesKey = Read("belongNameKey");
  std::string BelongHeroSp = Read("belongHeroSp");

  // Names who can wear it.
  std::string WearerTerm() const;
};

extern Table<EquipPrototype> EquipDatas;

// What only this hero, or else units of its type, can wear.
const EquipPrototype* GetEquipProtoByHeroBaseID(int heroBaseId);

}  // namespace game
