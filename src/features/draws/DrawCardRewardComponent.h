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
  FIELDS(Refreshed, DrawSlider, DrawCountLb, RewardDes, Reward)

  void OnClickReward();
  METHODS(Refreshed, OnClickReward)

  void OnCreate() override;
  void Refresh() override;
};

}  // namespace game
