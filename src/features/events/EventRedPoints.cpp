/*
 * Decides when the events' red points light up. Each condition ties a branch to a function without
 * arguments that reads the player's records afresh, so nothing is stored here.
 */
#include "features/events/OfflineShipPrototype.h"
#include "features/events/PlayerOfflineReward.h"
#include "features/events/PlayerServeCode.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/PlayerWarToken.h"
#include "features/events/WarTokenPrototype.h"
#include "features/tasks/TaskData.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

// --- The season's pass ---

const RedPointCondition warTokenReward(Branch::HasWarTokenRewardReceive, [] {
  const auto& pass = PlayerData::Get().Record<PlayerWarToken>();
  return UnLockManager::IsFunctionOpen(FunctionType::BATTLEPASS) &&
         std::ranges::any_of(pass.WarTokenList(), [&](const WarTokenPrototype* row) {
           return pass.IsShowBtn(row->Level) && !pass.OnReceive(row->Level);
         });
});
const RedPointCondition newWarToken(Branch::IsNewWarToken, [] {
  int season = PlayerData::Get().Record<PlayerWarToken>().CurStage;
  // The setting is kept by season, so a new season starts again at 0 and lights the point.
  return UnLockManager::IsFunctionOpen(FunctionType::BATTLEPASS) && SettingUtil::GetNewWarToken(season) == 0;
});

// --- Signing in ---

const RedPointCondition signActivity(Branch::IsHasSignActivityRewardReceive, [] {
  // Only the present day counts, not missed ones. A LoginDay of 0 means there is no day to take.
  for (const auto& [id, activity] : PlayerData::Get().Record<PlayerSignActivity>().Activities())
    if (activity.LoginDay > 0 && std::ranges::count(activity.ReceiveId, activity.LoginDay) == 0) return true;
  return false;
});

// --- The airship can hold no more ---

const RedPointCondition offlineReward(Branch::IsOfflineRewardMax, [] {
  constexpr int longerTime = 10;  // a privilege, in hours
  PlayerData& player = PlayerData::Get();
  const auto& airship = player.Record<PlayerOfflineReward>();
  // Has to come before Ship is used below.
  if (!airship.IsLoaded || !UnLockManager::IsFunctionOpen(FunctionType::OFFLINE_REWARD)) return false;
  // With a limit of 12 hours and a bonus of 2, the point lights up after 14 × 3600 = 50400
  // seconds. The times are in milliseconds, hence the division by 1000.
  int64_t hours = airship.Ship->TimeLimit + player.PrivilegeBonus(longerTime);
  return (TimeUtils::GetServerTimeMS() - airship.StartTime) / 1000 >= hours * 3600;
});

// --- Invite codes ---

bool HasReward(const std::vector<std::shared_ptr<ServeCodeTaskData>>& tasks) {
  // For tasks, OnReceive means a reward is waiting, whereas in RewardReceiveState it means taken.
  return std::ranges::any_of(tasks, [](const auto& task) { return task->State == TaskState::OnReceive; });
}
bool HasNewTaskReward() {
  return HasReward(PlayerData::Get().Record<PlayerServeCode>().NewTasks);
}
bool HasOldTaskReward() {
  return HasReward(PlayerData::Get().Record<PlayerServeCode>().OldTasks);
}
const RedPointCondition newTasks(Branch::IsHasReceiveServeCodeNewTask, HasNewTaskReward);
const RedPointCondition oldTasks(Branch::IsHasReceiveServeCodeOldTask, HasOldTaskReward);
// Built from the same two functions, so it can't disagree with the points for new and old tasks.
const RedPointCondition anyTasks(Branch::IsHasReceiveSeverCodeTask,
                                 [] { return HasNewTaskReward() || HasOldTaskReward(); });

}  // namespace

}  // namespace game
