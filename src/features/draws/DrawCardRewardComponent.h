#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class BaseItemCell;

// After so many cards the player chooses a reward. A tap on it shows what there is to choose from, and takes
// it.
class DrawCardRewardComponent final : public Refreshed {
 public:
  engine::Ref<engine::ui::ProgressBar> DrawSlider;
  engine::Ref<engine::ui::Label> DrawCountLb;
  engine::Ref<engine::Localizer> RewardDes;
  engine::Ref<BaseItemCell> Reward;
  engine::Ref<engine::SceneObject> EffectNode;  // while it waits to be taken
  FIELDS(Refreshed, DrawSlider, DrawCountLb, RewardDes, Reward, EffectNode)

  void OnClickReward();
  METHODS(Refreshed, OnClickReward)

  void OnCreate() override;
  void Refresh() override;
};

}  // namespace game
