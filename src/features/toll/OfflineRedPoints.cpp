/*
 * Raises a red point once the airship has been collecting for as long as its limit allows.
 */
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/PlayerOfflineReward.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

// The airship can hold no more.
const RedPointCondition offlineReward(RedPointFunctionBranch::IsOfflineRewardMax, [] {
  constexpr int longerTime = 10;  // a privilege, in hours
  PlayerData& player = PlayerData::Get();
  const auto& airship = player.Record<PlayerOfflineReward>();
  // Tested first, because Ship is read just below.
  if (!airship.IsLoaded || !UnLockManager::IsFunctionOpen(FunctionType::OFFLINE_REWARD)) return false;
  int64_t hours = airship.Ship->TimeLimit + player.PrivilegeBonus(longerTime);
  // Milliseconds are cut to whole seconds. A limit of 8 hours and a bonus of 2 are reached at
  // 36000 seconds.
  return (TimeUtils::GetServerTimeMS() - airship.StartTime) / 1000 >= hours * 3600;
});

}  // namespace

}  // namespace game
