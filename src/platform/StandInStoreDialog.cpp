/*
 * Shows price and rewards of an offer and hands the player's choice to the callback that Ask has
 * stored.
 */
#include "platform/StandInStoreDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "features/shop/PriceTag.h"
#include "features/shop/RechargePrototype.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

void StandInStoreDialog::Ask(int rechargeId, engine::Callback<void(bool isPaid)> answer) {
  m_Answer = std::move(answer);
  Price->SetMoney(rechargeId);
  BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(RechargeDatas[rechargeId].Rewards));
}

void StandInStoreDialog::Answer(bool isPaid) {
  CloseDialog();
  // The callback is moved out before it runs: a second press finds none, and it may call Ask
  // again.
  if (auto answer = std::exchange(m_Answer, {})) answer(isPaid);
}

REGISTER(StandInStoreDialog)

}  // namespace game
