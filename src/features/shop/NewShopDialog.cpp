#include "features/shop/NewShopDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopListPrototype.h"
#include "features/shop/ShopManager.h"
#include "model/UnLockManager.h"
#include "shop.pb.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

const ShopItemPrototype& RowOf(const ::GoodsInfo& goods) {
  return ShopItemDatas[goods.goodsid()];
}

auto PositionOf(const ::GoodsInfo& goods) {
  const auto& positions = ShopListDatas[RowOf(goods).ShopId].MerchPositionList;
  return std::ranges::find(positions, RowOf(goods).MerchPosition) - positions.begin();
}

std::vector<Tab> GroupsOnSale() {
  auto groups = ShopGroupDatas.FindAll(
      [](const ShopGroupPrototype& group) { return ShopManager::Instance()->FindGroup(group.Id); });
  std::ranges::stable_sort(groups, {}, &ShopGroupPrototype::Sort);
  std::vector<Tab> tabs;
  for (const ShopGroupPrototype* group : groups) tabs.push_back({group->Id, group->NameKey});
  return tabs;
}

}  // namespace

void NewShopDialog::SetData(int groupId) {
  constexpr int first = 1;
  BigTabs->Show(GroupsOnSale(), ShopGroupDatas.Contains(groupId) ? groupId : first);
  OnClickeBigTab(BigTabs->Chosen());
}

void NewShopDialog::OnClickeBigTab(int groupId) {
  const auto& lists = ShopGroupDatas[groupId].ShopList;
  SmallTabs->Show({}, lists.empty() ? 0 : lists[0]);
  Refresh();
  GoodsView->ReturnToStart();
}

void NewShopDialog::Refresh() {
  BigTabs->Show(GroupsOnSale(), BigTabs->Chosen());
  auto goods = GoodsOnSale();
  std::vector<Tab> lists;
  for (int list : ShopGroupDatas[BigTabs->Chosen()].ShopList)
    if (std::ranges::any_of(goods, [&](const auto& each) { return RowOf(each).ShopId == list; }))
      lists.push_back({list, ShopListDatas[list].Des});
  SmallTabs->Show(lists, SmallTabs->Chosen());
  ShowGoods();
}

void NewShopDialog::OnClickeSmallTab(int) {
  ShowGoods();
  GoodsView->ReturnToStart();
}

void NewShopDialog::ShowGoods() {
  auto goods = GoodsOnSale();
  std::erase_if(goods, [this](const auto& each) { return RowOf(each).ShopId != SmallTabs->Chosen(); });
  std::ranges::stable_sort(goods, {}, &PositionOf);
  Goods->Show(goods, GoodsTemplate,
              [this](BaseShopItem& cell, const ::GoodsInfo& each) { cell.SetData(each, BigTabs->Chosen()); });
}

std::vector<::GoodsInfo> NewShopDialog::GoodsOnSale() const {
  const ::GroupInfo* group = ShopManager::Instance()->FindGroup(BigTabs->Chosen());
  if (!group) return {};
  std::vector<::GoodsInfo> goods(group->goods().begin(), group->goods().end());
  std::erase_if(goods,
                [](const auto& each) { return !UnLockManager::IsStageUnlock(RowOf(each).UnlockStage); });
  return goods;
}

REGISTER(NewShopDialog)

}  // namespace game
