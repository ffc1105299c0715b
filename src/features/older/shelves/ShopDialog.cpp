/*
 * Lays out the shop's groups as shelves, with a tab for each. DoShow asks for the shop's data, and
 * Refresh builds tabs and shelves from what ShopManager holds at that time. Both Refresh and
 * OnClickTab take their groups from GroupsOnSale, whose order ties a tab to the place of its
 * shelf.
 */
#include "features/older/shelves/ShopDialog.h"

#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "features/shop/BaseShopItem.h"
#include "features/shop/ShopGroupPrototype.h"
#include "features/shop/ShopItemPrototype.h"
#include "features/shop/ShopManager.h"
#include "shop.pb.h"
#include "ui/Countdown.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

class BaseShopShelf final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> ShelfName;
  engine::Ref<Countdown> TimeLimit;
  engine::Ref<engine::ui::Table> Items;
  engine::Ref<engine::SceneObject> GoodsTemplate, PackageTemplate;
  FIELDS(Component, ShelfName, TimeLimit, Items, GoodsTemplate, PackageTemplate)

  void SetData(const ::GroupInfo& group) {
    const ShopGroupPrototype& row = ShopGroupDatas[group.groupid()];
    ShelfName->SetTerm(row.NameKey);
    TimeLimit->Host()->SetActive(row.RefreshDays > 0);
    TimeLimit->ShowUntil(group.nextresettime());
    // The first item decides the template for the whole shelf. The group must have at least one,
    // which GroupsOnSale sees to.
    const bool arePackages = ShopItemDatas[group.goods(0).goodsid()].ShowIcon != 0;
    Items->Show(group.goods(), arePackages ? PackageTemplate : GoodsTemplate,
                [&](BaseShopItem& cell, const ::GoodsInfo& goods) { cell.SetData(goods, row.Id); });
  }
};

REGISTER(BaseShopShelf)

std::vector<const ::GroupInfo*> GroupsOnSale() {
  // Groups that the server has not sent or that have no goods are left out. Those with an equal
  // Sort keep their order from the table.
  std::vector<const ShopGroupPrototype*> rows = ShopGroupDatas.FindAll([](const ShopGroupPrototype& row) {
    const ::GroupInfo* group = ShopManager::Instance()->FindGroup(row.Id);
    return group && group->goods_size() > 0;
  });
  std::ranges::stable_sort(rows, {}, &ShopGroupPrototype::Sort);
  std::vector<const ::GroupInfo*> groups;
  for (const ShopGroupPrototype* row : rows) groups.push_back(ShopManager::Instance()->FindGroup(row->Id));
  return groups;
}

}  // namespace

bool ShopDialog::DoShow() {
  ShopManager::GetAllShopInfo();
  return AbstractDialog::DoShow();
}

void ShopDialog::Refresh() {
  const auto groups = GroupsOnSale();
  std::vector<Tab> tabs;
  for (const ::GroupInfo* group : groups)
    tabs.push_back({group->groupid(), ShopGroupDatas[group->groupid()].NameKey});
  // The chosen tab stays if its group is still on sale, otherwise the first is taken. Without tabs
  // the choice is left alone, as there is no tabs[0].
  const bool isThere = std::ranges::count(tabs, Tabs->Chosen(), &Tab::Id) > 0;
  Tabs->Show(tabs, isThere || tabs.empty() ? Tabs->Chosen() : tabs[0].Id);
  Shelves->Show(groups, ShelfTemplate,
                [](BaseShopShelf& shelf, const ::GroupInfo* group) { shelf.SetData(*group); });
}

void ShopDialog::OnClickTab(int groupId) {
  const auto groups = GroupsOnSale();
  // The group has to be on sale, since its place in this list is used as the index of its shelf.
  const auto place = std::ranges::find(groups, groupId, [](const auto* group) { return group->groupid(); });
  const engine::SceneObject* shelf = Shelves->Host()->Child(static_cast<int>(place - groups.begin()));
  const float fromFirst = shelf->LocalPosition().x - Shelves->Host()->Child(0)->LocalPosition().x;
  const engine::Rect content = View->ContentBox(), area = View->ViewArea();
  // Brings the shelf to the left edge, but never pulls the content's right end inside the view.
  // With a view from 0 to 100 and content from 0 to 300, a shelf at 120 gives -120, while one at
  // 250 gives -200 and not -250.
  const float way = std::max(area.X - content.X - fromFirst, area.Right() - content.Right());
  constexpr float strength = 15;
  View->SpringTo(View->Host()->LocalPosition() + engine::Vector3(way, 0, 0), strength);
}

REGISTER(ShopDialog)

}  // namespace game
