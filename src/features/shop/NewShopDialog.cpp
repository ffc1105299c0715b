/*
 * Runs the shop's window from two rows of tabs. The big tab chooses a group, the small tab a list
 * in it, and GoodsOnSale joins the server's goods with the stages the player has reached. Refresh
 * rebuilds everything from the tabs chosen at the time, while a click on a tab also scrolls back
 * to the start. An offer for those who are short of diamonds leads here as well.
 */
#include "features/shop/NewShopDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/campaign/MainStageManager.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/PriceTag.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"
#include "features/shop/ShopManager.h"
#include "foundation/TimeUtils.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/UnLockManager.h"
#include "shop.pb.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/ResTopItem.h"
#include "ui/TabStrip.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

const ShopItemPrototype& RowOf(const ::GoodsInfo& goods) {
  return ShopItemDatas[goods.goodsid()];
}

// The place in the list's own order: in {3, 1, 2}, position 1 comes at index 1. A position that
// the list lacks gets the list's size and so sorts last.
auto PositionOf(const ::GoodsInfo& goods) {
  const auto& positions = ShopListDatas[RowOf(goods).ShopId].MerchPositionList;
  return std::ranges::find(positions, RowOf(goods).MerchPosition) - positions.begin();
}

// What the goods are sold for, besides gold and diamonds, which are seen anyway.
std::set<std::pair<ERewardType, int>> CoinsFor(const std::vector<::GoodsInfo>& goods) {
  // A set, so many goods at the same kind of price count once. Only prices of three numbers are
  // looked at, the first two being type and id.
  std::set<std::pair<ERewardType, int>> kinds;
  for (const ::GoodsInfo& each : goods)
    if (RowOf(each).MerchPrice.size() == 3)
      kinds.emplace(static_cast<ERewardType>(RowOf(each).MerchPrice[0]), RowOf(each).MerchPrice[1]);
  for (PlayerDataKey seenAnyway : {PlayerDataKey::Gold, PlayerDataKey::Diamond})
    kinds.erase({ERewardType::ResourceType, static_cast<int>(seenAnyway)});
  return kinds;
}

constexpr int GUEST_CARDS = 4;

std::vector<Tab> GroupsOnSale() {
  auto groups = ShopGroupDatas.FindAll([](const ShopGroupPrototype& group) {
    // The guest cards have a tab even when the server sends no such group; the others need the
    // group and a reason for a tab.
    return group.Id == GUEST_CARDS ||
           (ShopManager::Instance()->FindGroup(group.Id) && ShopManager::HasTab(group.Id));
  });
  std::ranges::stable_sort(groups, {}, &ShopGroupPrototype::Sort);
  std::vector<Tab> tabs;
  for (const ShopGroupPrototype* group : groups) tabs.push_back({group->Id, group->NameKey});
  return tabs;
}

// Asks first: who wanted something else is on his way there.
const PurchaseOffer diamonds(
    [](const Price& price) {
      // False leaves any price that is not in diamonds to others; true tells that the player has
      // been asked.
      if (!price.IsIn(PlayerDataKey::Diamond)) return false;
      DialogManager::PopDialog<TipManagerDialog>()->Show(
          MessageBoxShowBtnType::GO, "key UI/Tips/Diamond",
          {engine::Nobody, [] { DialogManager::ForceDialog<NewShopDialog>()->SetData(DiamondGroup); }});
      return true;
    },
    WhenShort::OfferShop);

}  // namespace

// They stand closer once there are many.
void NewShopDialog::ShowGroups(int chosen) {
  constexpr float room = 7;
  const auto groups = GroupsOnSale();
  BigTabs->Show(groups, chosen);
  // Seven tabs fit at full width. Ten are drawn at 7 / 10 = 0.7, and fewer than seven are not
  // stretched.
  BigTabs->Host()->SetLocalScale({std::min(room / static_cast<float>(groups.size()), 1.f), 1, 1});
}

void NewShopDialog::SetData(int groupId) {
  constexpr int first = 1;
  ShopManager::GetAllShopInfo();
  // The number is looked up in the design table, not among the groups on sale; the next line
  // therefore goes by what the tabs have chosen.
  ShowGroups(ShopGroupDatas.Contains(groupId) ? groupId : first);
  OnClickeBigTab(BigTabs->Chosen());
}

void NewShopDialog::ShowShelfWith(ERewardType kind, int id) {
  // Searches the tabs that are there now, so SetData has to come first. Without a match the chosen
  // list stays.
  const auto list = std::ranges::find_if(SmallTabs->Tabs, [&](const Tab& tab) {
    return ShopItemDatas.FindFirst([&](const ShopItemPrototype& item) {
      const RewardData goods = ShopManager::ContentOf(item);
      return item.ShopId == tab.Id && goods.RewardType == kind && goods.RewardId == id;
    });
  });
  if (list != SmallTabs->Tabs.end()) SmallTabs->Choose(list->Id);
}

void NewShopDialog::OnClickeBigTab(int groupId) {
  const auto& lists = ShopGroupDatas[groupId].ShopList;
  // Chooses the new group's first list before its tabs exist, so that Refresh does not go on with
  // a list of the group before. Refresh then moves on if that list has nothing to sell.
  SmallTabs->Show({}, lists.empty() ? 0 : lists[0]);
  Refresh();
  GoodsView->ReturnToStart();
}

void NewShopDialog::Refresh() {
  ShowGroups(BigTabs->Chosen());
  const bool isCards = BigTabs->Chosen() == GUEST_CARDS;
  GuestCards->SetActive(isCards);
  Shelves->SetActive(!isCards);
  Greeting->SetTerm(isCards ? "Shop/Guest/Greeting" : "Shop/Greeting");
  auto goods = GoodsOnSale();
  std::vector<Tab> lists;
  for (int list : ShopGroupDatas[BigTabs->Chosen()].ShopList)
    if (std::ranges::any_of(goods, [&](const auto& each) { return RowOf(each).ShopId == list; }))
      lists.push_back({list, ShopListDatas[list].Des});
  // A list may have sold its last goods.
  const bool isThere = std::ranges::count(lists, SmallTabs->Chosen(), &Tab::Id) > 0;
  // With no list left the old choice stays, and ShowGoods finds nothing and shows Empty.
  SmallTabs->Show(lists, isThere || lists.empty() ? SmallTabs->Chosen() : lists[0].Id);
  ShowGoods();
  ShowTimeLeft();
}

void NewShopDialog::OnClickeSmallTab(int) {
  ShowGoods();
  ShowTimeLeft();
  GoodsView->ReturnToStart();
}

void NewShopDialog::ShowGoods() {
  auto goods = GoodsOnSale();
  std::erase_if(goods, [this](const auto& each) { return RowOf(each).ShopId != SmallTabs->Chosen(); });
  // Stable, so goods with equal places keep the server's order.
  std::ranges::stable_sort(goods, {}, &PositionOf);
  // Read before Empty is switched: only when the first goods arrive does the view go back to the
  // start, and other refreshes leave the player where he was.
  const bool wasEmpty = Empty->IsActiveSelf();
  Empty->SetActive(goods.empty());
  const auto coins = CoinsFor(goods);
  ShowCoins(coins);
  // Packages show what is in them.
  const bool arePackages = !goods.empty() && RowOf(goods[0]).ShowIcon != 0;
  auto fill = [&](BaseShopItem& cell, const ::GoodsInfo& each) {
    // Set before SetData, which writes the price at once.
    cell.Price->TellsOwned = coins.size() > 1;  // a single kind is counted above
    cell.SetData(each, BigTabs->Chosen());
  };
  ShowWhatComesLater(arePackages ? 0 : goods.size());
  const std::vector<::GoodsInfo> none;
  Packages->Show(arePackages ? goods : none, PackageTemplate, fill);
  Goods->Show(arePackages ? none : goods, GoodsTemplate, fill);
  if (wasEmpty && !goods.empty()) GoodsView->ReturnToStart();
}

void NewShopDialog::ShowWhatComesLater(size_t count) {
  constexpr size_t row = 5;
  const auto later = ShopItemDatas.FindAll([this](const ShopItemPrototype& item) {
    return item.ShopId == SmallTabs->Chosen() && !UnLockManager::IsStageUnlock(item.UnlockStage);
  });
  // Only for one to five goods, a single row. The return below also keeps min from an empty list,
  // for which it is not defined.
  Later->Host()->SetActive(0 < count && count <= row && !later.empty());
  if (!Later->Host()->IsActiveSelf()) return;
  const ShopItemPrototype* next = std::ranges::min(later, {}, &ShopItemPrototype::UnlockStage);
  Later->SetParameter("Value", MainStageManager::StageName(next->UnlockStage));
}

void NewShopDialog::ShowCoins(const std::set<std::pair<ERewardType, int>>& kinds) {
  Coins->Host()->SetActive(kinds.size() == 1);
  if (kinds.size() == 1) Coins->SetData({kinds.begin()->first, kinds.begin()->second, 0});
  // Showing or hiding the coins changes the row they stand in, so it is laid out again.
  Coins->Host()->Parent()->Get<engine::ui::Layout>()->Reposition();
}

void NewShopDialog::ShowTimeLeft() {
  const ::GroupInfo* group = ShopManager::Instance()->FindGroup(BigTabs->Chosen());
  // The group may be null here. GoodsOnSale is then empty, the test never runs, and the return
  // below comes before the group is used.
  const bool comesAnew = std::ranges::any_of(GoodsOnSale(), [&](const auto& each) {
    return RowOf(each).ShopId == SmallTabs->Chosen() &&
           DaysUntilAnew(RowOf(each), ShopGroupDatas[group->groupid()]) > 0;
  });
  NewGoods->SetActive(comesAnew);
  if (!comesAnew) return;
  // A list with its own rhythm counts by that; the others end with the group's reset.
  const int ownDays = ShopListDatas[SmallTabs->Chosen()].RefreshDays;
  TimeLeft->ShowUntil(ownDays > 0 ? NextGoods(ownDays, TimeUtils::GetServerTimeMS())
                                  : group->nextresettime());
}

std::vector<::GoodsInfo> NewShopDialog::GoodsOnSale() const {
  const ::GroupInfo* group = ShopManager::Instance()->FindGroup(BigTabs->Chosen());
  if (!group) return {};
  // A copy, so that ShowGoods can strike out and sort without touching the manager's goods.
  std::vector<::GoodsInfo> goods(group->goods().begin(), group->goods().end());
  std::erase_if(goods,
                [](const auto& each) { return !UnLockManager::IsStageUnlock(RowOf(each).UnlockStage); });
  return goods;
}

REGISTER(NewShopDialog)

}  // namespace game
