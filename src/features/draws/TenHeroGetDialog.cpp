#include "features/draws/TenHeroGetDialog.h"

#include "engine/core/Class.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/RewardShelf.h"

namespace game {

void TenHeroGetDialog::SetData(const ::RewardList& rewards) {
  BaseItemCell::ShowAll(*RewardNode, RewardManager::GetRewardData(rewards));
  m_Again = nullptr;
  AgainButton->SetActive(false);
}

void TenHeroGetDialog::OfferAgain(const Price& price, engine::Callback<> again) {
  m_Again = std::move(again);
  AgainButton->SetActive(true);
  AgainPrice->SetData(price);
}

void TenHeroGetDialog::OnClickAgain() {
  CloseDialog();
  if (auto again = std::exchange(m_Again, nullptr)) again();
}

REGISTER(TenHeroGetDialog)

}  // namespace game
