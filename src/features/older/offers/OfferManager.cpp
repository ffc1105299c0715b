/*
 * Keeps the offers in order of priority and counts how often each was bought. Both lists leave out
 * offers that are used up. The counts go by id and outlive a new set of offers, so an offer that
 * returns under its old id keeps its count.
 */
#include "features/older/offers/OfferManager.h"

#include "engine/core/Format.h"
#include "features/older/chests/RewardChestOpenDialog.h"
#include "ui/DialogManager.h"

namespace game {

void OfferManager::PopulateOffers(std::vector<Offer> offers) {
  std::ranges::stable_sort(offers, {}, &Offer::Priority);
  m_Offers = std::move(offers);
}

std::vector<Offer> OfferManager::Offers() const {
  return Find(false);
}

std::vector<Offer> OfferManager::PersonalisedOffers() const {
  return Find(true);
}

std::vector<Offer> OfferManager::Find(bool isPersonalised) const {
  std::vector<Offer> offers;
  for (const Offer& offer : m_Offers)
    if (offer.IsPersonalised == isPersonalised && CanPurchaseOffer(offer)) offers.push_back(offer);
  return offers;
}

// With a PurchasableCount of 2 it can be bought after no or one purchase, but not after two.
bool OfferManager::CanPurchaseOffer(const Offer& offer) const {
  auto bought = m_PurchasedCount.find(offer.Id);
  return offer.PurchasableCount == 0 || bought == m_PurchasedCount.end() ||
         bought->second < offer.PurchasableCount;
}

void OfferManager::OnPurchased(const Offer& offer) {
  ++m_PurchasedCount[offer.Id];
  // Each in a window of its own: there may be two of a kind.
  int number = 0;
  // An id that the table doesn't have is passed over and uses up no number.
  for (const std::string& id : offer.Chests)
    if (const ChestPrototype* chest = Chests.Find(id))
      DialogManager::QueueDialog<RewardChestOpenDialog>(engine::Format("{0} {1}", offer.Id, ++number))
          ->CreateChest(*chest);
}

}  // namespace game
