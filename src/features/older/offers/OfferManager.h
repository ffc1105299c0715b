#pragma once

#include <map>
#include <string>
#include <vector>

namespace game {

// A product for real money, with chests on top.
struct Offer {
  std::string Id;
  std::string Title, Description;
  int Priority = 0;  // the lowest comes first
  int Product = 0;   // its row among the recharge products
  std::vector<std::string> Chests{};
  int PurchasableCount = 0;  // 0 is no limit
};

// Offers of the day: PlayerData::Get().Record<OfferManager>(). So far no server makes any.
class OfferManager {
 public:
  const std::vector<Offer>& Offers() const { return m_Offers; }
  // In place of the ones before.
  void PopulateOffers(std::vector<Offer> offers);
  bool CanPurchaseOffer(const Offer& offer) const;

  // The player has paid. What the product brings comes by itself; the chests he opens one after another.
  void OnPurchased(const Offer& offer);

 private:
  std::vector<Offer> m_Offers;
  std::map<std::string, int> m_PurchasedCount;  // by offer
};

}  // namespace game
