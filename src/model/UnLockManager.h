#pragma once

#include <string>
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
  static bool IsFunctionOpen(FunctionType function, bool isShowTips = false) {
    return IsFunctionOpen(engine::NameOf(function), isShowTips);
  }
  // By its name in the unlock table. What has no row there is open from the beginning.
  static bool IsFunctionOpen(const std::string& function, bool isShowTips = false);
  // Whether the player has won the stage {chapter, area, stage}, or come further. True without a stage.
  static bool IsStageUnlock(const std::vector<int>& stage);
};

}  // namespace game
