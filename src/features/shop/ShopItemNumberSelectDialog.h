#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class BaseItemCell;

// Asks how many of one of the shop's goods the player wants.
class ShopItemNumberSelectDialog final : public AbstractDialog {
 public:
  void InitData(int groupId, int goodsId);

  engine::Ref<BaseItemCell> baseItem;
  engine::Ref<engine::ui::Label> MainCountLb, PriceLb;
  engine::Ref<engine::ui::Sprite> PriceIcon;
  FIELDS(AbstractDialog, baseItem, MainCountLb, PriceLb, PriceIcon)

  void OnClickMinBtn() { SetCount(1); }
  void OnClickMaxBtn();
  void OnClickAddBtn() { SetCount(TrySetCount(m_Count + 1)); }
  void OnClickMinusBtn() { SetCount(std::max(m_Count - 1, 1)); }
  void OnClickYesBtn();
  METHODS(AbstractDialog, OnClickMinBtn, OnClickMaxBtn, OnClickAddBtn, OnClickMinusBtn, OnClickYesBtn)

 private:
  void SetCount(int count);
  // As many as are left and the player can pay for, but at least one.
  int TrySetCount(int count) const;

  int m_groupid = 0, m_goodsid = 0;
  int m_Count = 1;
};

}  // namespace game
