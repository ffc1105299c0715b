#include "features/goodmorning/PlayerSignIn.h"

#include "activity.pb.h"
#include "features/goodmorning/SignInCommands.h"
#include "features/goodmorning/SignInPrototype.h"
#include "model/BaseData.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "platform/AdvertRewards.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

const LoginStep fetch(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) { GetSignInInfoCommand.Fetch(); });
const DailyReset newDay([] { GetSignInInfoCommand.Fetch(); });

// The server has given the day's present twice. One of them also starts battles over, and names no day then.
const AdvertFollowUp doubled({7, 8, 11}, [](const AdvertReward& reward) {
  if (const int day = std::atoi(reward.Parameter.c_str()))
    PlayerData::Get().Record<PlayerSignIn>().HandleReceiveSignInReward(day);
});

const RedPointCondition present(RedPointFunctionBranch::HasSignInRewardCanGet, [] {
  return UnLockManager::IsFunctionOpen(FunctionType::SIGN) &&
         PlayerData::Get().Record<PlayerSignIn>().HasSignInRewardCanGet();
});

}  // namespace

void PlayerSignIn::HandleSignInInfo(const ::SevenDayInfoResponse& info) {
  ReceiveDays.assign(info.receiveday().begin(), info.receiveday().end());
  LoginDays = info.loginday();
  Round = info.round();
}

void PlayerSignIn::HandleReceiveSignInReward(int day) {
  AddOnce(ReceiveDays, day);
  // The next round may have begun long ago for who has taken all of this one.
  if (ReceiveDays.size() == FindSignInPrototypeListFromRound(Round).size()) GetSignInInfoCommand.Fetch();
}

PrizeState PlayerSignIn::StateOf(const SignInPrototype& day) const {
  if (day.Round != Round || day.Id > LoginDays) return PrizeState::Locked;
  return std::ranges::count(ReceiveDays, day.Id) > 0 ? PrizeState::Claimed : PrizeState::Claimable;
}

bool PlayerSignIn::HasSignInRewardCanGet() const {
  return SignInDatas.FindFirst(
      [this](const SignInPrototype& day) { return StateOf(day) == PrizeState::Claimable; });
}

}  // namespace game
