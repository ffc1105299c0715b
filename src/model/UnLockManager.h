#pragma once

#include <vector>

#include "engine/core/EnumTable.h"

namespace game {

// The features that open in the course of the story. Their names stand in the unlock table.
ENUM(FunctionType, BOSS, DAILY_PVE, CAMP_CHALLENGE, CANNON, TD, LOCKED_POWER, SHOP, BAG, UPGRADE, SIGN,
     BATTLEPASS, BOUNTY, AIRSHIP, RELIC, STORYPASS, LEVELPASS, ENDLESS, TOWER, OFFLINE_REWARD, ARENA,
     PROMOTION, Friend, TASK, HANDBOOK, ROUGELIKE, EQUIP, DestinyClock, WeeklyReward, Guild);

class UnLockManager {
 public:
  // With `isShowTips` the player is told how to open it.
  static bool IsFunctionOpen(FunctionType function, bool isShowTips = false);
  // Whether the player has won the stage {chapter, area, stage}, or come further. True without a stage.
  static bool IsStageUnlock(const std::vector<int>& stage);
};

}  // namespace game
