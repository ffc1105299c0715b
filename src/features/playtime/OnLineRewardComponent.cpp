#include "features/playtime/OnLineRewardComponent.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/playtime/OnLineRewardCommand.h"
#include "features/playtime/OnLineRewardDialog.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"

namespace game {

void OnLineRewardComponent::OnStart() {
  Reward->SetClickCB({this, [this](BaseItemCell*) { OnReceiveBtnClick(); }});
}

static bool IsDue(const OnLineRewardPrototype& reward) {
  return PlayerData::Get().Record<PlayerOnLineReward>().Seconds() >= reward.OnlineTime;
}

void OnLineRewardComponent::Refresh() {
  const auto& online = PlayerData::Get().Record<PlayerOnLineReward>();
  const OnLineRewardPrototype* next = online.Next();
  Content->SetActive(next);
  if (!next) return;
  auto rewards = RewardManager::GetRewardDatas(next->Reward);
  if (!rewards.empty()) Reward->SetData(rewards.front());
  const bool isDue = IsDue(*next);
  TipsBtn->SetActive(isDue);
  TimerLabel->Get<engine::Localizer>()->SetTerm(isDue ? "BUTTONS/Common/Claim" : "");
  if (!isDue)
    TimerLabel->ShowUntil(online.DueAt(*next), engine::Bind<&OnLineRewardComponent::RefreshSoon>(this));
}

bool OnLineRewardComponent::TryTake() {
  const OnLineRewardPrototype* next = PlayerData::Get().Record<PlayerOnLineReward>().Next();
  if (!next || !IsDue(*next)) return false;
  TakeOnlineReward(next->Id, *Reward);
  return true;
}

void OnLineRewardComponent::OnReceiveBtnClick() {
  if (!TryTake()) DialogManager::PopDialog<OnLineRewardDialog>();
}

REGISTER(OnLineRewardComponent)

}  // namespace game
