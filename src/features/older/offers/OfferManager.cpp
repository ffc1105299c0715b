#include "features/older/offers/OfferManager.h"

#include "features/older/chests/RewardChestOpenDialog.h"
#include "ui/DialogManager.h"

namespace game {

static void OpenChests(std::vector<std::string> chests) {
  std::erase_if(chests, [](const std::string& id) { return !Chests.Contains(id); });
  if (chests.empty()) return;
  const ChestPrototype& next = Chests[chests.front()];
  chests.erase(chests.begin());
  DialogManager::QueueDialog<RewardChestOpenDialog>()->CreateChest(
      next, {engine::Nobody, [chests] { OpenChests(chests); }});
}

void OfferManager::PopulateOffers(std::vector<Offer> offers) {
  std::ranges::stable_sort(offers, {}, &Offer::Priority);
  m_Offers = std::move(offers);
}

bool OfferManager::CanPurchaseOffer(const Offer& offer) const {
  auto bought = m_PurchasedCount.find(offer.Id);
  return offer.PurchasableCount == 0 || bought == m_PurchasedCount.end() ||
         bought->second < offer.PurchasableCount;
}

void OfferManager::OnPurchased(const Offer& offer) {
  ++m_PurchasedCount[offer.Id];
  OpenChests(offer.Chests);
}

}  // namespace game
