#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class PriceTag;

// What is in one of the shop's packages, before the player buys it.
class PackageDetailDialog final : public AbstractDialog {
 public:
  void SetData(int groupId, int goodsId);

  engine::Ref<engine::Localizer> PackageName;
  engine::Ref<engine::ui::Sprite> Picture;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<PriceTag> Price;
  FIELDS(AbstractDialog, PackageName, Picture, Rewards, Price)

  void OnBuyClick();
  METHODS(AbstractDialog, OnBuyClick)

 private:
  int m_groupid = 0, m_goodsid = 0;
};

}  // namespace game
