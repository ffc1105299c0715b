/*
 * Compares the online time with the next reward on every update, and sets the item and the
 * countdown anew only when they change. A tap takes the reward if the countdown on show is 0, and
 * otherwise opens the dialog.
 */
#include "features/mainscreen/OnLineRewardComponent.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/mainscreen/OnLineRewardCommand.h"
#include "features/mainscreen/OnLineRewardDialog.h"
#include "features/mainscreen/OnLineRewardPrototype.h"
#include "features/mainscreen/PlayerOnLineReward.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

void OnLineRewardComponent::OnStart() {
  Reward->SetClickCB({this, [this](BaseItemCell*) { OnReceiveBtnClick(); }});
}

void OnLineRewardComponent::OnUpdate() {
  const auto& online = PlayerData::Get().Record<PlayerOnLineReward>();
  const OnLineRewardPrototype* next = online.Next();
  if (std::exchange(m_Prototype, next) != next && next) {
    auto rewards = RewardManager::GetRewardDatas(next->Reward);
    if (!rewards.empty()) Reward->SetData(rewards.front());
  }
  Content->SetActive(next);
  // With 300 seconds required and 120 spent, 180 are left; time beyond the goal counts as 0.
  // Having no next reward gives -1, not 0, so that OnReceiveBtnClick doesn't reach for a null
  // m_Prototype.
  const int left = next ? std::max(next->OnlineTime - online.Seconds(), 0) : -1;
  if (std::exchange(m_SecondsLeft, left) == left || !next) return;
  TipsBtn->SetActive(left == 0);
  TimerLabel->SetTerm(left == 0 ? "BUTTONS/Common/Claim" : "");
  // The term is cleared before this, so that the time is what is written last.
  if (left > 0) TimerLabel->Get<engine::ui::Label>()->SetText(TimeUtils::FormatTime(left));
}

void OnLineRewardComponent::OnReceiveBtnClick() {
  if (m_SecondsLeft == 0)
    TakeOnlineReward(m_Prototype->Id);
  else
    DialogManager::PopDialog<OnLineRewardDialog>()->SetData();
}

REGISTER(OnLineRewardComponent)

}  // namespace game
