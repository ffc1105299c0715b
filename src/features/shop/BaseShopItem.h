#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"
#include "protocol/Kept.h"

class GoodsInfo;

namespace game {

class Countdown;
class PriceTag;

// One of the goods on the shelves, with its price: a thing in its frame, or a package with all that is in it.
class BaseShopItem final : public engine::Component {
 public:
  void SetData(const ::GoodsInfo& goods, int groupId);
  int GoodsId() const;

  engine::Ref<engine::ui::Sprite> BgIcon, MainIcon;
  engine::Ref<engine::ui::Label> LimitText, CountText;
  engine::Ref<engine::Localizer> NameText;
  engine::Ref<engine::Localizer> ExtraText;  // what comes with it, or when it is free
  engine::Ref<PriceTag> Price;
  engine::Ref<engine::SceneObject> MaskObj, Limit;
  engine::Ref<engine::SceneObject> FirstObj;     // the first time there is twice as much
  engine::Ref<engine::SceneObject> RedPointTip;  // it costs nothing
  engine::Ref<engine::SceneObject> CoolDown;  // until there is more of it, or its advert can be watched again
  engine::Ref<Countdown> CDTimeLb;
  engine::Ref<engine::ui::Grid> SpecialRewards;
  FIELDS(Component, MAYBE(BgIcon), MainIcon, LimitText, MAYBE(CountText), NameText, ExtraText, Price, MaskObj,
         Limit, MAYBE(FirstObj), RedPointTip, CoolDown, CDTimeLb, MAYBE(SpecialRewards))

  void OnClick();
  METHODS(Component, OnClick)

 private:
  void ShowContent();
  void ShowExtra();
  void ShowWhetherFree();
  int64_t WaitsUntil() const;

  Kept<::GoodsInfo> m_goodsInfo;
  int m_groupid = 0;
};

}  // namespace game
