#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"
#include "protocol/MessageNames.h"

namespace game {

struct ShopItemPrototype;

// One of the goods on the shelves, with its price.
class BaseShopItem final : public engine::Component {
 public:
  void SetData(const ::GoodsInfo& goods, int groupId);

  engine::Ref<engine::ui::Sprite> BgIcon, MainIcon, PriceIcon;
  engine::Ref<engine::ui::Label> PriceText, LimitText, CountText;
  engine::Ref<engine::Localizer> NameText;
  engine::Ref<engine::SceneObject> MaskObj, Limit;
  FIELDS(Component, BgIcon, MainIcon, PriceIcon, PriceText, LimitText, CountText, NameText, MaskObj, Limit)

  void OnClick();
  METHODS(Component, OnClick)

 private:
  void ShowPrice(const ShopItemPrototype& row);

  int m_groupid = 0, m_goodsid = 0;
};

}  // namespace game
