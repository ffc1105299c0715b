/*
 * Describes the table rows of promotions: which units can rise, who helps, what it costs and what
 * is shown of the gain. Promotion applies the rules, and the detail dialog displays them.
 */
#pragma once

#include "data/Table.h"
#include "engine/core/EnumTable.h"
#include "engine/io/Row.h"

namespace game {

// What a promotion may change, as the table numbers it.
ENUM(UnitAttrType, NONE, ATTACK, HP, ATTACK_SPEED, MOVE_SPEED, ATTACK_RANGE, TARGET_TYPE, ENERGY_COST,
     SUMMON_COUNT, SUMMON_LEVEL);

struct PromoteCostItemParam : engine::Row {
  int Type = Read("Type");
  int Id = Read("Id");
  int Num = Read("Num");
};

// For a rising card with exactly this many stars, each item's Num is multiplied by Multiple.
struct PromoteMultipleParam : engine::Row {
  int Stars = Read("Stars");
  int Multiple = Read("Multiple");
};

struct PromotePrototype : engine::Row {
  int Id = Read("id");
  // IntBaseUnitIds of those that can rise. The first is shown until a card is chosen, and three or
  // more entries mean two helpers instead of one.
  std::vector<int> CostId = Read("costId");
  std::vector<int> CostAttachId = Read("costAttachId");
  int CostAttachNum = Read("costAttachNum");
  std::vector<PromoteCostItemParam> CostItem = Read("costItem");
  std::vector<PromoteMultipleParam> CostItemMultiple = Read("costItemMultiple");
  int RequireMinStars = Read("requireMinStars");
  std::vector<int> TaskList = Read("taskList");
  int IsShow = Read("isShow");
  std::vector<UnitAttrType> ComparedAttrType = Read("comparedAttrType");
  std::string NewSkillTitle = Read("newSkillTitle");
  std::string NewSkillDesc = Read("newSkillDesc");
  int SpawnNumChange = Read("spawnNumChange");
};

extern Table<PromotePrototype> PromoteDatas;

}  // namespace game
