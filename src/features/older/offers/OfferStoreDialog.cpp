#include "features/older/offers/OfferStoreDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "features/older/offers/OfferManager.h"
#include "features/shop/PriceTag.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

OfferManager& Manager() {
  return PlayerData::Get().Record<OfferManager>();
}

class OfferTemplate final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> TitleLabel, DescriptionLabel;
  engine::Ref<engine::ui::Grid> RewardUnits;
  engine::Ref<PriceTag> Price;
  FIELDS(Component, TitleLabel, DescriptionLabel, RewardUnits, Price)

  void Init(const Offer& offer) {
    m_Offer = offer;
    TitleLabel->SetTerm(offer.Title);
    DescriptionLabel->SetTerm(offer.Description);
    BaseItemCell::ShowAll(*RewardUnits, RewardManager::GetRewardDatas(RechargeDatas[offer.Product].Rewards));
    Price->SetMoney(offer.Product);
  }

  void OnPurchase() {
    StartRecharge(m_Offer.Product, {engine::Nobody, [offer = m_Offer](bool isPaid) {
                                      if (isPaid) Manager().OnPurchased(offer);
                                    }});
  }
  METHODS(Component, OnPurchase)

 private:
  Offer m_Offer;
};

REGISTER(OfferTemplate)

}  // namespace

void OfferStoreDialog::Refresh() {
  std::vector<Offer> offers = Manager().Offers();
  std::erase_if(offers, [](const Offer& offer) { return !Manager().CanPurchaseOffer(offer); });
  Offers->Show(offers, OfferTemplate,
               [](game::OfferTemplate& cell, const Offer& offer) { cell.Init(offer); });
}

REGISTER(OfferStoreDialog)

}  // namespace game
