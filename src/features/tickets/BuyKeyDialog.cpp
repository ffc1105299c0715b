#include "features/tickets/BuyKeyDialog.h"

#include "buy.pb.h"
#include "engine/core/Class.h"
#include "model/RewardData.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/ItemDetails.h"

namespace game {

namespace {

constexpr int TAVERN_KEY = 4001, GOLDEN_KEY = 4002;

const PurchaseOffer keys([](const Price& price) {
  if (price.Kind != ERewardType::ItemType || (price.Id != TAVERN_KEY && price.Id != GOLDEN_KEY)) return false;
  DialogManager::PopDialog<BuyKeyDialog>()->SetData(price.Id == GOLDEN_KEY ? KeyKind::Golden
                                                                           : KeyKind::Tavern);
  return true;
});

}  // namespace

void BuyKeyDialog::SetData(KeyKind kind) {
  m_curType = kind;
  RefreshSoon();
}

void BuyKeyDialog::Refresh() {
  Key->SetData(RewardData(KeysOnSale(m_curType, 1)));
  BuyOnceCost->SetData(PriceOfKeys(m_curType, 1));
  BuyTenCost->SetData(PriceOfKeys(m_curType, 10));
}

void BuyKeyDialog::BuyKey(int count) {
  if (PriceOfKeys(m_curType, count).WhyNotPay(WhenShort::OfferShop).Tell()) return;
  BuyKeyRequest request;
  request.set_buycount(count);
  request.set_type(static_cast<int>(m_curType));
  BuyKeyCommand.Send(request);
}

REGISTER(BuyKeyDialog)

}  // namespace game
