#include "features/jobs/PlayerBounty.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

// Somebody is back from a mission.
const RedPointCondition bounty(RedPointFunctionBranch::IsHasOfferAReward, [] {
  auto isBack = [now = TimeUtils::GetServerTimeMS()](const auto& mission) {
    return !mission->HeroId.empty() && (mission->EndTime <= now || mission->EndTime == mission->StartTime);
  };
  return UnLockManager::IsFunctionOpen(FunctionType::BOUNTY) &&
         std::ranges::any_of(PlayerData::Get().Record<PlayerBounty>().BountyDataList(), isBack);
});

}  // namespace

}  // namespace game
