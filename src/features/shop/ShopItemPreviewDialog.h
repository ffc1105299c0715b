#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ItemDetails;
class PriceTag;

// A single thing from the shop, to look at before the player buys it.
class ShopItemPreviewDialog final : public AbstractDialog {
 public:
  void SetData(int groupId, int goodsId);

  engine::Ref<engine::Localizer> ItemName, ButtonDes;
  engine::Ref<ItemDetails> Reward;
  engine::Ref<PriceTag> Price;
  engine::Ref<engine::SceneObject> YesBtn;
  FIELDS(AbstractDialog, ItemName, ButtonDes, Reward, Price, YesBtn)

  void OnBuyClick();
  METHODS(AbstractDialog, OnBuyClick)

  void Refresh() override;

 private:
  int m_groupid = 0, m_goodsid = 0;
};

}  // namespace game
