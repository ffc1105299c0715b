#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class PriceTag;
class ResTopItem;

// A look into the mirror, before the player buys a skin or a hero.
class ShopSkinPriviewDialog final : public AbstractDialog {
 public:
  void SetData(int groupId, int goodsId);

  engine::Ref<engine::Localizer> SkinName, HeroName, TypeDes, DesTitle, DeatilDes;
  engine::Ref<engine::ui::Sprite> Race;
  engine::Ref<engine::ui::Label> Bonus;
  engine::Ref<engine::SceneObject> SkeletonNode;
  engine::Ref<ResTopItem> Owned;  // of what it costs
  engine::Ref<PriceTag> Price;
  FIELDS(AbstractDialog, SkinName, HeroName, TypeDes, DesTitle, DeatilDes, Race, Bonus, SkeletonNode, Owned,
         Price)

  void OnBuyClick();
  METHODS(AbstractDialog, OnBuyClick)

 private:
  int m_groupid = 0, m_goodsid = 0;
};

}  // namespace game
