#pragma once

#include <set>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class GoodsInfo;

namespace game {

enum class ERewardType : int;
class Countdown;
class ResTopItem;
class TabStrip;

// The shop: its groups as tabs, the lists of the chosen group as tags, and the goods of the chosen list. The
// guest cards have a panel of their own there.
class NewShopDialog final : public AbstractDialog {
 public:
  // Opens a group, or the first one when there is none of that number.
  void SetData(int groupId);
  // The shelf of the group that sells this, if there is one.
  void ShowShelfWith(ERewardType kind, int id);

  engine::Ref<TabStrip> BigTabs, SmallTabs;
  engine::Ref<engine::ui::Grid> Goods, Packages;
  engine::Ref<engine::ui::ScrollView> GoodsView;
  engine::Ref<engine::SceneObject> GoodsTemplate, PackageTemplate;
  engine::Ref<engine::SceneObject> Shelves, GuestCards, Empty;
  engine::Ref<engine::Localizer> Later;       // below a single row: which stage brings more
  engine::Ref<engine::SceneObject> NewGoods;  // when there are other ones
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<ResTopItem> Coins;  // of a kind that only these goods are sold for
  engine::Ref<engine::Localizer> Greeting;
  FIELDS(AbstractDialog, BigTabs, SmallTabs, Goods, Packages, GoodsView, GoodsTemplate, PackageTemplate,
         Shelves, GuestCards, Empty, Later, NewGoods, TimeLeft, Coins, Greeting)

  void OnClickeBigTab(int groupId);
  void OnClickeSmallTab(int listId);
  METHODS(AbstractDialog, OnClickeBigTab, OnClickeSmallTab)

  void Refresh() override;

 private:
  void ShowGroups(int chosen);
  void ShowGoods();
  void ShowWhatComesLater(size_t count);
  void ShowCoins(const std::set<std::pair<ERewardType, int>>& kinds);
  void ShowTimeLeft();
  std::vector<::GoodsInfo> GoodsOnSale() const;
};

}  // namespace game
