#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ADBtnItem;
class BaseItemCell;
class CostCell;
class ResTopItem;
class TabStrip;

// The tavern's back door, and the one behind it: the player knocks, and somebody comes.
class DrawCardDialog final : public AbstractDialog {
 public:
  void Show();

  engine::Ref<TabStrip> Doors;
  engine::Ref<engine::Localizer> Title, Speech;
  // The paper: who lives here, or whom the player wants to meet.
  engine::Ref<engine::SceneObject> NormalPool, WishPool;
  engine::Ref<BaseItemCell> HeroItem;
  engine::Ref<engine::SceneObject> EmptyNode;
  engine::Ref<engine::Localizer> HeroName, GuaranteeTimesLb;
  engine::Ref<ResTopItem> Keys;  // to the door
  // The buttons.
  engine::Ref<CostCell> OnePrice, TenPrice;
  engine::Ref<engine::Localizer> TenDrawTotalCount;  // until ten are free
  engine::Ref<ADBtnItem> ADBtn;
  engine::Ref<engine::ui::Label> BuyCountText;  // of the adverts today
  engine::Ref<engine::SceneObject> BlackPanel;  // behind movies
  FIELDS(AbstractDialog, Doors, Title, Speech, NormalPool, WishPool, HeroItem, EmptyNode, HeroName,
         GuaranteeTimesLb, Keys, OnePrice, TenPrice, TenDrawTotalCount, ADBtn, BuyCountText, BlackPanel)

  void OnClickTabItem(int poolId);
  void OnClickOnce() { Draw(1); }
  void OnClickTen() { Draw(10); }
  void OnClickWish();
  METHODS(AbstractDialog, OnClickTabItem, OnClickOnce, OnClickTen, OnClickWish)

  void OnCreate() override;
  void Refresh() override;

 private:
  void ShowDoors();
  void ShowWish();
  void ShowPrices();
  // Behind the second door nobody opens until the player has said whom he wants to meet.
  bool NeedsWish() const;
  void Draw(int count);

  int m_PoolId = 1;
};

}  // namespace game
