#include "features/passes/PlayerLevelPass.h"

#include "battleToken.pb.h"
#include "data/SystemPrototype.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/shop/Recharge.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

const LoginStep pass(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerLevelPass>().Load(state.levelbattletokeninfo());
});

const DeliveryFollowUp secondRow({PlayerLevelPass::Premium, PlayerLevelPass::TravelPass},
                                 [] { PlayerData::Get().Record<PlayerLevelPass>().IsRecharge = true; });

const RedPointCondition reward(RedPointFunctionBranch::HasLevelPassReward, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::LEVELPASS) &&
         PlayerData::Get().Record<PlayerLevelPass>().IsHasRewardCanGet();
});

}  // namespace

Price PlayerLevelPass::PriceToBegin() {
  constexpr int row = 38, diamonds = 3;
  return {ERewardType::ResourceType, diamonds, SystemPara(row)};
}

void PlayerLevelPass::Load(const ::LevelBattleTokenInfo& pass) {
  IsDiamond = pass.isdiamond();
  IsRecharge = pass.isrecharge();
  ReceiveId.assign(pass.receiveid().begin(), pass.receiveid().end());
  ReceiveSeniorId.assign(pass.receiveseniorid().begin(), pass.receiveseniorid().end());
}

void PlayerLevelPass::HandleReceiveReward(int id) {
  AddOnce(ReceiveId, id);
  if (IsRecharge) AddOnce(ReceiveSeniorId, id);
}

PrizeState PlayerLevelPass::GetRewardState(const LevelPassPrototype& step, bool isAdvance) const {
  if (isAdvance && !IsRecharge) return PrizeState::NotBought;
  if (!IsDiamond) return isAdvance ? PrizeState::Locked : PrizeState::NotBought;
  if (PlayerData::Get().PlayerLevel() < step.RequiredPlayerLevel) return PrizeState::Locked;
  const auto& received = isAdvance ? ReceiveSeniorId : ReceiveId;
  return std::ranges::count(received, step.Id) > 0 ? PrizeState::Claimed : PrizeState::Claimable;
}

bool PlayerLevelPass::IsHasRewardCanGet() const {
  return LevelPassDatas.FindFirst([this](const LevelPassPrototype& step) {
    return GetRewardState(step, false) == PrizeState::Claimable ||
           GetRewardState(step, true) == PrizeState::Claimable;
  });
}

bool PlayerLevelPass::IsPlayerReceiveAll() const {
  return IsRecharge && std::ssize(ReceiveId) >= LevelPassDatas.Size() &&
         std::ssize(ReceiveSeniorId) >= LevelPassDatas.Size();
}

}  // namespace game
