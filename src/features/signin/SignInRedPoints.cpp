/*
 * Reports a reward to fetch while the current LoginDay of some sign-in activity is missing from
 * its taken days. Untaken earlier days do not count, nor does a LoginDay of 0.
 */
#include "features/signin/PlayerSignActivity.h"
#include "model/PlayerData.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

const RedPointCondition signActivity(RedPointFunctionBranch::IsHasSignActivityRewardReceive, [] {
  for (const auto& [id, activity] : PlayerData::Get().Record<PlayerSignActivity>().Activities())
    if (activity.LoginDay > 0 && std::ranges::count(activity.ReceiveId, activity.LoginDay) == 0) return true;
  return false;
});

}  // namespace

}  // namespace game
