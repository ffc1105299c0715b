#pragma once

#include <string>
#include <vector>

#include "model/ERewardType.h"
#include "model/PlayerDataKey.h"
#include "model/Refusal.h"

namespace game {

// What a player is told who can't pay: a tip says what he lacks; or, for diamonds, he is offered the way to
// the shop. If a window sells the missing thing (PurchaseOffer), that opens instead of both.
enum class WhenShort { Tell, OfferShop };

// What something costs: so much of a currency or an item.
//   Price price = row.MerchPrice;
//   if (price.WhyNotPay().Tell()) return;
// What the player has paid in the end is told by the server's reply (PlayerData::SpendPlayerRes).
struct Price {
  // Nothing that could be paid.
  Price() = default;
  Price(ERewardType kind, int id, int64_t amount) : Kind(kind), Id(id), Amount(amount) {}
  Price(PlayerDataKey currency, int64_t amount);
  // {kind, id, amount}, as tables have it.
  Price(const std::vector<int>& triple);

  // Of goods that get dearer with each purchase, by a row of the cost table: so many more, after those that
  // the player has bought. In the end the last price stays.
  static Price Rising(const std::string& row, int alreadyBought, int count = 1);

  bool IsIn(PlayerDataKey currency) const;
  bool CanPay() const;
  Refusal WhyNotPay(WhenShort whenShort = WhenShort::Tell) const;
  // In words of its own: a term.
  Refusal WhyNotPay(const char* term) const;
  int64_t Owned() const;

  std::string Icon() const;
  // What is paid with, in the player's language; empty when there is no such text.
  std::string Name() const;

  ERewardType Kind = ERewardType::Invalid;
  int Id = 0;
  int64_t Amount = 0;

  bool operator==(const Price&) const = default;
};

// A window that sells what the player is short of. It stands in the .cpp file of that window:
//   const PurchaseOffer keys([](const Price& price) { … return true; });
class PurchaseOffer {
 public:
  // Answers false when it has nothing of the kind.
  using Open = bool (*)(const Price& price);
  // With OfferShop, only for those who ask for the way to the shop.
  explicit PurchaseOffer(Open open, WhenShort needs = WhenShort::Tell);

  // Opens the window that sells it. False when there is none.
  static bool Make(const Price& missing, WhenShort whenShort = WhenShort::Tell);
  PurchaseOffer(const PurchaseOffer&) = delete;
};

}  // namespace game
