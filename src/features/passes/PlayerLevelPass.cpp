/*
 * Keeps the player's state in the level pass: whether he has begun it, whether he has the second
 * row, and what he has taken. Each login loads it, a payment sets the second row at once, and the
 * red point and the dialog read prize states from it.
 */
#include "features/passes/PlayerLevelPass.h"

#include "battleToken.pb.h"
#include "data/SystemPrototype.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/shop/Recharge.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"
#include "ui/RewardTrack.h"

namespace game {

namespace {

const LoginStep pass(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerLevelPass>().Load(state.levelbattletokeninfo());
});

// Either product brings the second row. IsDiamond stays as it is, so paying doesn't begin the
// pass.
const DeliveryFollowUp secondRow({PlayerLevelPass::Product, PlayerStoryPass::Product},
                                 [] { PlayerData::Get().Record<PlayerLevelPass>().IsRecharge = true; });

const RedPointCondition reward(RedPointFunctionBranch::HasLevelPassReward, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::LEVELPASS) &&
         PlayerData::Get().Record<PlayerLevelPass>().IsHasRewardCanGet();
});

}  // namespace

Price PlayerLevelPass::PriceToBegin() {
  constexpr int row = 38;
  return {PlayerDataKey::Diamond, SystemPara(row)};
}

void PlayerLevelPass::Load(const ::LevelBattleTokenInfo& pass) {
  LoadRewards(pass);
  IsDiamond = pass.isdiamond();
}

// Until the pass is begun, the first row is NotBought and no step counts as reached. A player at
// level 20 who has paid but not begun sees the second row's step for level 10 as Locked; once he
// begins, it is Claimable.
PrizeState PlayerLevelPass::GetRewardState(const LevelPassPrototype& step, bool isAdvance) const {
  if (!isAdvance && !IsDiamond) return PrizeState::NotBought;
  const bool isReached = IsDiamond && PlayerData::Get().PlayerLevel() >= step.RequiredPlayerLevel;
  return StateOf(step.Id, isReached, isAdvance);
}

bool PlayerLevelPass::IsHasRewardCanGet() const {
  return LevelPassDatas.FindFirst([this](const LevelPassPrototype& step) {
    return GetRewardState(step, false) == PrizeState::Claimable ||
           GetRewardState(step, true) == PrizeState::Claimable;
  });
}

}  // namespace game
