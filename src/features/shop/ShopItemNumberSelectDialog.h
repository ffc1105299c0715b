#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CountPicker;
class ItemDetails;
class PriceTag;

// Asks how many of one of the shop's goods the player wants.
class ShopItemNumberSelectDialog final : public AbstractDialog {
 public:
  void InitData(int groupId, int goodsId);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<ItemDetails> baseItem;
  engine::Ref<CountPicker> Picker;
  engine::Ref<PriceTag> Price;
  FIELDS(AbstractDialog, Title, baseItem, Picker, Price)

  void OnCount(int count);
  void OnClickYesBtn();
  METHODS(AbstractDialog, OnCount, OnClickYesBtn)

 private:
  // As many as are left and the player can pay for.
  int64_t MostAtOnce() const;

  int m_groupid = 0, m_goodsid = 0;
};

}  // namespace game
