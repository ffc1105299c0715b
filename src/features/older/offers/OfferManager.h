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
  int PurchasableCount = 0;     // 0 is no limit
  bool IsPersonalised = false;  // for this player alone: the merchant has it
};

// Offers of the day: PlayerData::Get().Record<OfferManager>(). So far no server makes any.
class OfferManager {
 public:
  // In place of the ones before.
  void PopulateOffers(std::vector<Offer> offers);
  // Those that the player can still buy.
  std::vector<Offer> Offers() const;
  std::vector<Offer> PersonalisedOffers() const;
  bool CanPurchaseOffer(const Offer& offer) const;

  // The player has paid. What the product brings comes by itself; the chests he opens one after another.
  void OnPurchased(const Offer& offer);

 private:
  std::vector<Offer> Find(bool isPersonalised) const;

  std::vector<Offer> m_Offers;
  std::map<std::string, int> m_PurchasedCount;  // by offer
};

}  // namespace game
