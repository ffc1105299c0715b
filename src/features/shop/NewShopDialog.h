#pragma once

#include "engine/ui/Widgets.h"
#include "protocol/MessageNames.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;

// The shop: its groups as tabs, the lists of the chosen group as tags, and the goods of the chosen list.
class NewShopDialog final : public AbstractDialog {
 public:
  // Opens a group, or the first one when there is none of that number.
  void SetData(int groupId);

  engine::Ref<TabStrip> BigTabs, SmallTabs;
  engine::Ref<engine::ui::Grid> Goods;
  engine::Ref<engine::ui::ScrollView> GoodsView;
  engine::Ref<engine::SceneObject> GoodsTemplate;
  FIELDS(AbstractDialog, BigTabs, SmallTabs, Goods, GoodsView, GoodsTemplate)

  void OnClickeBigTab(int groupId);
  void OnClickeSmallTab(int listId);
  METHODS(AbstractDialog, OnClickeBigTab, OnClickeSmallTab)

  void Refresh() override;

 private:
  void ShowGoods();
  std::vector<::GoodsInfo> GoodsOnSale() const;
};

}  // namespace game
