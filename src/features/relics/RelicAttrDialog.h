#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// During a battle: what all suits of relics do at one of their tiers, and which of them the player has.
class RelicAttrDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> Tier;
  engine::Ref<engine::ui::Grid> Suits;
  engine::Ref<engine::SceneObject> SuitTemplate, LeftBtn, RightBtn;
  FIELDS(AbstractDialog, Tier, Suits, SuitTemplate, LeftBtn, RightBtn)

  void OnClickLeftBtn() { Leaf(-1); }
  void OnClickRightBtn() { Leaf(1); }
  METHODS(AbstractDialog, OnClickLeftBtn, OnClickRightBtn)

  // Pauses the battle, except against players.
  bool DoShow() override;
  void DoHide() override;
  void Refresh() override;

 private:
  static constexpr int Bronze = 1, Gold = 3;
  void Leaf(int step);

  int m_CurQualityID = Bronze;  // the tier
};

}  // namespace game
