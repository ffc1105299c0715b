#pragma once

#include "data/Table.h"
#include "engine/core/EnumTable.h"
#include "engine/io/Row.h"

namespace game {

struct PushGiftTrigger;

ENUM(EPushContidtionType, CONNECTOR_LEVEL = 1, MAIN_STORY_RESULT, DAILY_STORY_RESULT, BOSS_RESULT,
     CAMP_CHALLENGE_RESULT, TOTAL_RECHARGE, REGIST_TIME, HAS_TOKEN, TOKEN_LEVEL, TOWER_RESULT, GIFT_BUY_TIMES,
     UpgradeStar);

struct PushGiftConditionPrototype : engine::Row {
  int Id = Read("id");
  EPushContidtionType ConditionType = Read("conditionType", EPushContidtionType());
  std::vector<int> Params = Read("params");
  int Level = Read("level");
  int Priority = Read("priority");

  // What the player has done is in his records already. Throws when there are too few parameters.
  bool Holds(const PushGiftTrigger& trigger) const;
};

extern Table<PushGiftConditionPrototype> PushGiftConditionDatas;

}  // namespace game
