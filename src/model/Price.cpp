/*
 * Works out what something costs, whether the player can pay it, and what happens when he can't.
 * WhyNotPay wraps the answer in a Refusal whose callback runs only when the player is to be told;
 * TellShort then tries the registered PurchaseOffers and falls back to a tip.
 */
#include "model/Price.h"

#include "data/CostPrototype.h"
#include "engine/text/Language.h"
#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

// Filled while the program starts.
std::vector<std::pair<PurchaseOffer::Open, WhenShort>>& Offers() {
  // Offers register from global objects in various .cpp files, whose order of construction is not
  // fixed. A static inside the function exists by the time the first of them asks for it.
  static std::vector<std::pair<PurchaseOffer::Open, WhenShort>> offers;
  return offers;
}

void TellShort(const Price& price, WhenShort whenShort) {
  if (PurchaseOffer::Make(price, whenShort)) return;
  const std::string name = price.Name();
  if (name.empty())
    TipDialog::Refuse("Error/3");
  else
    TipDialog::Refuse("UI/Common/ResNotEnough", {{"Value", name}});
}

}  // namespace

PurchaseOffer::PurchaseOffer(Open open, WhenShort needs) {
  Offers().emplace_back(open, needs);
}

bool PurchaseOffer::Make(const Price& missing, WhenShort whenShort) {
  // Tell is smaller than OfferShop, so an offer made with Tell is always asked, one made with
  // OfferShop only when the caller wants the shop. The first that answers true ends the search.
  return std::ranges::any_of(
      Offers(), [&](const auto& offer) { return offer.second <= whenShort && offer.first(missing); });
}

Price::Price(PlayerDataKey currency, int64_t amount)
    : Price(ERewardType::ResourceType, static_cast<int>(currency), amount) {}

Price::Price(const std::vector<int>& triple) {
  if (triple.size() < 3) {
    LoggerHelper::Error("A price needs a kind, an id and an amount.");
    // The price stays as by default, of an invalid kind, which CanPay refuses.
    return;
  }
  Kind = static_cast<ERewardType>(triple[0]);
  Id = triple[1];
  Amount = triple[2];
}

// Adds up the next count prices. With costs 10, 20, 50, one bought already and three wanted, the
// indexes 1, 2, 3 become 1, 2, 2, and the sum is 20 + 50 + 50 = 120.
Price Price::Rising(const std::string& row, int alreadyBought, int count) {
  const CostPrototype* prices = CostDatas.Find(row);
  if (!prices || prices->cost.empty() || prices->Currency.size() < 2) {
    LoggerHelper::Error("The table has no prices for " + row);
    return {};
  }
  Price sum(static_cast<ERewardType>(prices->Currency[0]), prices->Currency[1], 0);
  const int last = static_cast<int>(prices->cost.size()) - 1;
  for (int i = alreadyBought; i < alreadyBought + count; ++i)
    sum.Amount += prices->cost[static_cast<size_t>(std::clamp(i, 0, last))];
  return sum;
}

int64_t Price::Owned() const {
  if (Kind == ERewardType::ItemType) return PlayerData::Get().GetItemCount(Id);
  if (Kind == ERewardType::ResourceType) return PlayerData::Get().GetAmount(static_cast<PlayerDataKey>(Id));
  return 0;
}

bool Price::IsIn(PlayerDataKey currency) const {
  return Kind == ERewardType::ResourceType && Id == static_cast<int>(currency);
}

// Kinds other than items and currencies can't be paid, even when the amount is 0, for which
// Owned() would be enough.
bool Price::CanPay() const {
  const bool isPayable = Kind == ERewardType::ItemType ||
                         (Kind == ERewardType::ResourceType && IsCurrency(static_cast<PlayerDataKey>(Id)));
  return isPayable && Owned() >= Amount;
}

Refusal Price::WhyNotPay(WhenShort whenShort) const {
  if (CanPay()) return {};
  // The price is copied, since the callback may run after this object is gone.
  return engine::Callback<>(engine::Nobody, [price = *this, whenShort] { TellShort(price, whenShort); });
}

Refusal Price::WhyNotPay(const char* term) const {
  if (CanPay()) return {};
  // Only the pointer is kept, so the term must outlive the refusal, as a literal does.
  return engine::Callback<>(engine::Nobody, [term] { TipDialog::Refuse(term); });
}

std::string Price::Icon() const {
  return RewardHandler::LookOf({Kind, Id, Amount}).Icon;
}

std::string Price::Name() const {
  const std::string* name = engine::Language::FindText(RewardHandler::LookOf({Kind, Id, Amount}).Name);
  return name ? *name : "";
}

}  // namespace game
