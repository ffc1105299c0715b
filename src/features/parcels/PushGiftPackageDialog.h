#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;
class PriceTag;
struct PushGiftPrototype;

// A parcel, with what is in it. Most cost nothing.
class PushGiftPackageDialog final : public AbstractDialog {
 public:
  void ShowReward(int giftId);

  engine::Ref<engine::ui::Grid> RewardNode;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::SceneObject> YesBtn, DiamondBtn, TakeBtn;  // for money, for diamonds, for nothing
  engine::Ref<PriceTag> Money, Diamonds;
  engine::Ref<engine::Localizer> Worth;          // of what it would cost by the piece
  engine::Ref<engine::ui::Label> OriginalPrice;  // crossed out by Line
  engine::Ref<engine::ui::Sprite> Line;
  engine::Ref<engine::ui::Sprite> Icon;                // on the parcel
  engine::Ref<engine::SceneObject> AnimRoot, Carrier;  // somebody who comes in place of the carrier
  FIELDS(AbstractDialog, RewardNode, TimeLeft, YesBtn, DiamondBtn, TakeBtn, Money, Diamonds, Worth,
         OriginalPrice, Line, Icon, AnimRoot, Carrier)

  void OnClickYes();
  void OnClickDiamond();
  METHODS(AbstractDialog, OnClickYes, OnClickDiamond)

 private:
  void ShowWorth(const PushGiftPrototype& gift) const;
  void ShowPicture(const PushGiftPrototype& gift) const;

  int m_Gift = 0;
};

}  // namespace game
