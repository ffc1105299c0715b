/*
 * Keeps which day's presents were taken in each sign-in event. The server's list is fetched at
 * login and at each new day and replaces everything, while a present won by an advert is only
 * added to what is there. The red point asks HasRewardToReceive.
 */
#include "features/events/PlayerSignActivity.h"

#include "activity.pb.h"
#include "engine/core/Format.h"
#include "features/events/ActivityCommands.h"
#include "model/BaseData.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "platform/AdvertRewards.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

PlayerSignActivity& SignActivity() {
  return PlayerData::Get().Record<PlayerSignActivity>();
}

const LoginStep fetch(LoginStep::LoggedIn,
                      [](PlayerData&, const ::Init&) { GetSignActivityCommand.Fetch(); });
const DailyReset newDay([] { GetSignActivityCommand.Fetch(); });

// The advert's parameter says which event and day it was for, and that day is then marked as
// taken.
const AdvertFollowUp missed({15}, [](const AdvertReward& reward) {
  const auto present = MissedPresent::From(reward.Parameter);
  SignActivity().OnUpdateSignActivityInfo(present.Id, present.Day);
});

const RedPointCondition today(RedPointFunctionBranch::IsHasSignActivityRewardReceive,
                              [] { return SignActivity().HasRewardToReceive(); });

}  // namespace

// On day 3 with only day 1 taken, day 1 is OnReceive, 2 is Not, 3 is Receive and 4 is NotFinished.
RewardReceiveState PlayerSignActivity::Activity::StateOf(int day) const {
  if (day > LoginDay) return RewardReceiveState::NotFinished;
  if (std::ranges::count(ReceiveId, day) > 0) return RewardReceiveState::OnReceive;
  return day == LoginDay ? RewardReceiveState::Receive : RewardReceiveState::Not;
}

void PlayerSignActivity::Load(const Messages<::SignActivityInfo>& activities) {
  // Events that the new list leaves out are forgotten.
  m_Activities.Clear();
  for (const ::SignActivityInfo& activity : activities)
    m_Activities.Set(activity.id(),
                     {.LoginDay = activity.loginday(),
                      .ReceiveId = {activity.receiveid().begin(), activity.receiveid().end()}});
}

// Does nothing for an event that Load hasn't brought.
void PlayerSignActivity::OnUpdateSignActivityInfo(int id, int day) {
  if (Activity* activity = m_Activities.Find(id)) AddOnce(activity->ReceiveId, day);
}

bool PlayerSignActivity::Activity::HasRewardToReceive() const {
  // Without the first check, a LoginDay of 0 would count as today's untaken present.
  return LoginDay > 0 && StateOf(LoginDay) == RewardReceiveState::Receive;
}

bool PlayerSignActivity::HasRewardToReceive() const {
  return std::ranges::any_of(m_Activities.Values(), &Activity::HasRewardToReceive);
}

MissedPresent MissedPresent::From(const std::string& parameter) {
  MissedPresent present;
  // "1,3" gives Id 1 and Day 3. A number that can't be read stays 0.
  std::sscanf(parameter.c_str(), "%d,%d", &present.Id, &present.Day);
  return present;
}

// Has to match the pattern that From reads.
std::string MissedPresent::Parameter() const {
  return engine::Format("{0},{1}", Id, Day);
}

}  // namespace game
