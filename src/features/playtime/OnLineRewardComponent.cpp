#include "features/playtime/OnLineRewardComponent.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/playtime/OnLineRewardCommand.h"
#include "features/playtime/OnLineRewardDialog.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "features/playtime/PlayerOnLineReward.h"
#include "foundation/TimeUtils.h"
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

void OnLineRewardComponent::OnUpdate() {
  const auto& online = PlayerData::Get().Record<PlayerOnLineReward>();
  const OnLineRewardPrototype* next = online.Next();
  Content->SetActive(next);
  const int64_t dueAt = next ? online.DueAt(*next) : 0;
  if (std::exchange(m_DueAt, dueAt) == dueAt || !next) return;
  auto rewards = RewardManager::GetRewardDatas(next->Reward);
  if (!rewards.empty()) Reward->SetData(rewards.front());
  ShowState();
}

bool OnLineRewardComponent::IsDue() const {
  return TimeUtils::GetServerTimeMS() >= m_DueAt;
}

void OnLineRewardComponent::ShowState() {
  TipsBtn->SetActive(IsDue());
  TimerLabel->Get<engine::Localizer>()->SetTerm(IsDue() ? "BUTTONS/Common/Claim" : "");
  if (!IsDue()) TimerLabel->ShowUntil(m_DueAt, engine::Bind<&OnLineRewardComponent::ShowState>(this));
}

void OnLineRewardComponent::OnReceiveBtnClick() {
  if (!IsDue()) return DialogManager::PopDialog<OnLineRewardDialog>()->SetData();
  TakeOnlineReward(PlayerData::Get().Record<PlayerOnLineReward>().Next()->Id, *Reward);
}

REGISTER(OnLineRewardComponent)

}  // namespace game
