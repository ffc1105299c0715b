/*
 * Decides when the war token shows its two red points: a reward to claim, and a season not yet
 * noted in the settings. Both stay off while the function is closed.
 */
#include "features/passes/PlayerWarToken.h"
#include "features/passes/WarTokenPrototype.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

using Branch = RedPointFunctionBranch;

// One claimable level is enough; an empty list gives none.
const RedPointCondition warTokenReward(Branch::HasWarTokenRewardReceive, [] {
  const auto& pass = PlayerData::Get().Record<PlayerWarToken>();
  return UnLockManager::IsFunctionOpen(FunctionType::BATTLEPASS) &&
         std::ranges::any_of(pass.WarTokenList(),
                             [&](const WarTokenPrototype* row) { return !pass.WhyNotClaim(row->Level); });
});
// The setting is looked up by season, so each season has its own mark.
const RedPointCondition newWarToken(Branch::IsNewWarToken, [] {
  int season = PlayerData::Get().Record<PlayerWarToken>().CurStage;
  return UnLockManager::IsFunctionOpen(FunctionType::BATTLEPASS) && SettingUtil::GetNewWarToken(season) == 0;
});

}  // namespace

}  // namespace game
