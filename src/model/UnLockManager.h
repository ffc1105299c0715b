#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "model/Refusal.h"

namespace game {

// The features that open in the course of the story. Their names stand in the unlock table.
ENUM(FunctionType, BOSS, DAILY_PVE, CAMP_CHALLENGE, CANNON, TD, LOCKED_POWER, SHOP, BAG, UPGRADE, SIGN,
     BATTLEPASS, BOUNTY, AIRSHIP, RELIC, STORYPASS, LEVELPASS, ENDLESS, TOWER, OFFLINE_REWARD, ARENA,
     PROMOTION, Friend, TASK, HANDBOOK, ROUGELIKE, EQUIP, DestinyClock, WeeklyReward, Guild);

class UnLockManager {
 public:
  static bool IsFunctionOpen(FunctionType function) { return IsFunctionOpen(engine::NameOf(function)); }
  // By its name in the unlock table. What has no row there is open from the beginning.
  static bool IsFunctionOpen(const std::string& function) { return !WhyNotOpen(function); }
  // It tells how to open it.
  static Refusal WhyNotOpen(FunctionType function) { return WhyNotOpen(engine::NameOf(function)); }
  static Refusal WhyNotOpen(const std::string& function);
  // Whether the player has won the stage {chapter, area, stage}, or come further. True without a stage.
  static bool IsStageUnlock(const std::vector<int>& stage);
};

}  // namespace game
