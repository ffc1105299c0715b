#pragma once

#include "engine/ui/Widgets.h"
#include "features/older/offers/OfferManager.h"
#include "ui/Refreshed.h"

namespace game {

class PriceTag;

// One offer, with a button that buys it: from the template "Older/Offer".
class OfferTemplate final : public engine::Component {
 public:
  void Init(const Offer& offer);

  engine::Ref<engine::Localizer> TitleLabel, DescriptionLabel;
  engine::Ref<engine::ui::Grid> RewardUnits;
  engine::Ref<engine::ui::Grid> ChestUnits;  // who may be in its first chest
  engine::Ref<engine::SceneObject> CardTemplate;
  engine::Ref<PriceTag> Price;
  FIELDS(Component, TitleLabel, DescriptionLabel, RewardUnits, ChestUnits, CardTemplate, Price)

  void OnPurchase();
  METHODS(Component, OnPurchase)

 private:
  void ShowChest();

  Offer m_Offer;
};

// One of those for this player alone, another one at each visit. Mostly there is none.
class PersonalisedOfferWidget final : public Refreshed {
 public:
  engine::Ref<OfferTemplate> Offer;
  FIELDS(Refreshed, Offer)

  void OnEnable() override;
  void Refresh() override;

 private:
  std::string m_Id;
};

}  // namespace game
