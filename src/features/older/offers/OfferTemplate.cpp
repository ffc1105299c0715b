/*
 * Draws an offer with its rewards, price and first chest, and starts the payment when the player
 * buys it. Once paid, OfferManager counts the purchase and opens the chests. The widget for
 * personalised offers picks one when it's enabled and looks it up again at each refresh.
 */
#include "features/older/offers/OfferTemplate.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "features/album/UnitCards.h"
#include "features/older/chests/ChestPrototype.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

static OfferManager& Manager() {
  return PlayerData::Get().Record<OfferManager>();
}

void OfferTemplate::Init(const Offer& offer) {
  // The exchange stores the new offer and gives back the old one. A refresh with the same id thus
  // leaves the chest's cards as they are, and only another offer generates them anew.
  const bool isNew = std::exchange(m_Offer, offer).Id != offer.Id;
  TitleLabel->SetTerm(offer.Title);
  DescriptionLabel->SetTerm(offer.Description);
  BaseItemCell::ShowAll(*RewardUnits, RewardManager::GetRewardDatas(RechargeDatas[offer.Product].Rewards));
  Price->SetMoney(offer.Product);
  if (isNew) ShowChest();
}

void OfferTemplate::ShowChest() {
  const ChestPrototype* chest = m_Offer.Chests.empty() ? nullptr : Chests.Find(m_Offer.Chests.front());
  // Without a chest, or with an unknown one, the empty list clears cards of the offer before.
  ChestUnits->Show(
      chest ? chest->GenerateRewardInfo(PlayerData::Get().PlayerLevel()) : std::vector<RewardUnitStackInfo>(),
      CardTemplate, [](BaseItemCell& cell, const RewardUnitStackInfo& stack) {
        ShowUnitCards(cell, *stack.Unit, stack.Amount);
      });
}

void OfferTemplate::OnPurchase() {
  // The answer comes later, when the cell may show another offer or be gone, so the callback has a
  // copy of its own and doesn't touch the cell.
  StartRecharge(m_Offer.Product, {engine::Nobody, [offer = m_Offer](bool isPaid) {
                                    if (isPaid) Manager().OnPurchased(offer);
                                  }});
}

void PersonalisedOfferWidget::OnEnable() {
  const std::vector<game::Offer> offers = Manager().PersonalisedOffers();
  // Only the id is kept, and before the base class is called, so that a refresh from there already
  // has it.
  m_Id = offers.empty() ? "" : RandomUtil::RandomValue(offers).Id;
  Refreshed::OnEnable();
}

void PersonalisedOfferWidget::Refresh() {
  const std::vector<game::Offer> offers = Manager().PersonalisedOffers();
  const auto offer = std::ranges::find(offers, m_Id, &game::Offer::Id);
  // When the chosen offer is used up the widget hides, and picks no other until it's enabled
  // again.
  Offer->Host()->SetActive(offer != offers.end());
  if (offer != offers.end()) Offer->Init(*offer);
}

REGISTER(OfferTemplate)
REGISTER(PersonalisedOfferWidget)

}  // namespace game
