/*
 * Shows the merchant's goods and handles buying them, renewing them and adding a shelf.
 * MarketView::Refresh lets MerchantTracking bring the stock up to date, sorts pointers to its
 * items and hands them to the cells. Those cells point into DailyItems, so whatever changes that
 * list has to be followed by a Refresh before a cell is used again.
 */
#include "features/older/merchant/MarketView.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/audio/PlaySound.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/mainscreen/MainScreenView.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/merchant/MerchantItemPrototype.h"
#include "features/older/merchant/MerchantSlotPrototype.h"
#include "features/older/merchant/MerchantTracking.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "settings/I18NManager.h"
#include "startup/GameManager.h"
#include "ui/CostCell.h"
#include "ui/Countdown.h"
#include "ui/TipDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

namespace {

MerchantTracking& Stock() {
  return PlayerData::Get().Record<MerchantTracking>();
}

// "150 gold", or the unit whose cards they are.
std::string NameOf(const MerchantItemInstance& item) {
  // Set before the texts are fetched, as they may name the amount.
  I18NManager::SetToken("amount", engine::Format("{0}", item.RewardAmount()));
  switch (item.Prototype->RewardType) {
    case CostRewardType::gold:
      return GameManager::GetText("IAP_RSRC_GOLD");
    case CostRewardType::gem:
      return GameManager::GetText("IAP_RSRC_GEMS");
    case CostRewardType::energy:
      return GameManager::GetText("IAP_RSRC_ENERGY");
    case CostRewardType::xp:
      return GameManager::GetText("IAP_RSRC_XP");
    case CostRewardType::vp:
      return GameManager::GetText("IAP_RSRC_VP");
    case CostRewardType::unit:
      return item.RewardUnit ? engine::Language::Text(item.RewardUnit->LocKey) : "";
  }
  return "";
}

class MerchantItemComponent final : public engine::Component {
 public:
  engine::Ref<RewardIconQuantityPair> Preview;
  engine::Ref<engine::ui::Label> NameLabel, CardCountLabel;
  engine::Ref<CostCell> Price;
  engine::Ref<engine::SceneObject> SoldNode;
  FIELDS(Component, Preview, NameLabel, CardCountLabel, Price, SoldNode)

  void Init(MerchantItemInstance& item) {
    m_Item = &item;
    item.Seen = true;
    Preview->Init(engine::NameOf(item.Prototype->RewardType), item.RewardAmount(),
                  item.RewardUnit ? item.RewardUnit->Id : "");
    NameLabel->SetText(NameOf(item));
    CardCountLabel->SetText(engine::Format("{0:N0} / {1:N0}", item.PurchaseCount, item.Prototype->Inventory));
    SoldNode->SetActive(item.Sold());
    Price->Host()->SetActive(!item.Sold());
    Price->SetData(item.CostAmount());
  }

  void OnPurchase() {
    // Sold comes first: it also covers an item without a prototype, whose CostAmount can't be
    // asked.
    if (m_Item->Sold()) return TipDialog::Refuse("UI_MERCHANT_STORE_SOLD_OUT");
    if (m_Item->CostAmount().WhyNotPay().Tell()) return;
    // Raised after the price check, since an escalating price depends on the count, and before the
    // reset check, which looks at Sold.
    ++m_Item->PurchaseCount;
    auto& cards = PlayerData::Get().Record<UnitInventory>();
    if (m_Item->RewardUnit) cards.AddCards(m_Item->RewardUnit, m_Item->RewardAmount());
    cards.Save();
    engine::PlaySound("reward.lands");
    // May replace the whole stock and with it the item behind m_Item, so nothing reads m_Item from
    // here on.
    Stock().CheckForPurchaseBasedReset();
    Host()->FindInParents<MarketView>()->Refresh();
  }
  METHODS(Component, OnPurchase)

 private:
  MerchantItemInstance* m_Item = nullptr;  // in the stock, until that changes
};

REGISTER(MerchantItemComponent)

}  // namespace

void MarketView::Refresh() {
  // Comes before the pointers are gathered, as it may erase or add items.
  Stock().Validate();
  std::vector<MerchantItemInstance*> items;
  for (MerchantItemInstance& item : Stock().DailyItems)
    if (!item.Sold() || !GameConfig::Get().Merchant.RemovePurchasedItem) items.push_back(&item);
  // What lies on shelves that the player has bought comes last.
  std::ranges::stable_sort(items, {}, [](const MerchantItemInstance* item) {
    // The lowest priority comes first, and equal ones keep their stock order. Priorities 2, none
    // and 1 are shown as 1, 2, none.
    return item->Slot ? item->Slot->Priority : std::numeric_limits<int>::max();
  });
  Goods->Show(items, GoodsTemplate,
              [](MerchantItemComponent& cell, MerchantItemInstance* item) { cell.Init(*item); });
  // 0 means that no renewal is due by time.
  NewGoodsIn->Host()->SetActive(Stock().RefreshAt != 0);
  NewGoodsIn->ShowUntil(Stock().RefreshAt, engine::Bind<&MarketView::RefreshSoon>(this));
  ResetCost->SetData(Stock().ResetCost());
  MoreSpace->SetActive(Stock().CanBuySlot());
  SlotCost->SetData(Stock().BuySlotCost());
}

// The stock's Refresh draws new goods and moves the price on; the view's own Refresh then shows
// both.
void MarketView::OnNewGoods() {
  if (Stock().ResetCost().WhyNotPay().Tell()) return;
  Stock().Refresh();
  Refresh();
}

void MarketView::OnBuySlot() {
  if (Stock().BuySlotCost().WhyNotPay().Tell()) return;
  // Can append to DailyItems, which may move its items in memory, so the cells need the Refresh
  // below.
  Stock().BuySlot();
  TipDialog::Show("UI_TOAST_BUY_MERCHANT_SLOT");
  Refresh();
}

void MarketTopHud::OnBackButton() {
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(MerchantState)
REGISTER(MarketView)
REGISTER(MarketTopHud)

}  // namespace game
