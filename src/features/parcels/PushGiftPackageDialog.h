#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;
class PriceTag;

// A parcel, with what is in it. Most cost nothing.
class PushGiftPackageDialog final : public AbstractDialog {
 public:
  void ShowReward(int giftId);

  engine::Ref<engine::ui::Grid> RewardNode;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::SceneObject> YesBtn, DiamondBtn, TakeBtn;  // for money, for diamonds, for nothing
  engine::Ref<PriceTag> Money, Diamonds;
  FIELDS(AbstractDialog, RewardNode, TimeLeft, YesBtn, DiamondBtn, TakeBtn, Money, Diamonds)

  void OnClickYes();
  void OnClickDiamond();
  METHODS(AbstractDialog, OnClickYes, OnClickDiamond)

 private:
  int m_Gift = 0;
};

}  // namespace game
