#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class RewardTrack;

// The pass for the player's levels.
class LevelRewardDialog final : public AbstractDialog {
 public:
  // Begins at the last reward that can be taken.
  void Init();

  engine::Ref<RewardTrack> Track;
  engine::Ref<engine::Localizer> You;
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<engine::SceneObject> Offer;  // to begin
  engine::Ref<CostCell> Cost;
  engine::Ref<engine::SceneObject> Buy;  // the second row
  engine::Ref<engine::ui::Label> BuyText;
  FIELDS(AbstractDialog, Track, You, Level, Offer, Cost, Buy, BuyText)

  void OnBegin();
  void OnBuy();
  METHODS(AbstractDialog, OnBegin, OnBuy)

  void Refresh() override;
};

}  // namespace game
