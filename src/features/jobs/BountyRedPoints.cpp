/*
 * Sets up two red points of the job board: one for jobs whose cards are back, one for jobs that
 * nobody has gone on. Both look at the player's current jobs when asked, and stay off while the
 * feature is locked.
 */
#include "features/jobs/PlayerBounty.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

bool IsAny(BountyState state) {
  return UnLockManager::IsFunctionOpen(FunctionType::BOUNTY) &&
         std::ranges::any_of(PlayerData::Get().Record<PlayerBounty>().BountyDataList(),
                             [state](const auto& mission) { return mission->State() == state; });
}

const RedPointCondition rewards(RedPointFunctionBranch::IsHasOfferAReward,
                                [] { return IsAny(BountyState::Back); });
const RedPointCondition offers(RedPointFunctionBranch::IsHasStartOfferAReward,
                               [] { return IsAny(BountyState::Offered); });

}  // namespace

}  // namespace game
