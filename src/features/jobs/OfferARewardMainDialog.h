/*
 * Declares the board's component: the scene objects that Refresh fills, and the clicks of its own
 * buttons. The buttons of a single job belong to the cells made from JobTemplate.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

class Countdown;

// The job board, which hangs in the window of the tasks.
class OfferARewardMainDialog final : public Refreshed {
 public:
  engine::Ref<engine::ui::Label> Level;
  engine::Ref<Countdown> ResetTime;
  engine::Ref<engine::ui::Grid> Jobs;
  engine::Ref<engine::SceneObject> JobTemplate, Empty;
  engine::Ref<engine::ui::Button> Exchange;
  FIELDS(Refreshed, Level, ResetTime, Jobs, JobTemplate, Empty, Exchange)

  void OnTipsBtnClick();
  void OnRefreshBtnClick();
  METHODS(Refreshed, OnTipsBtnClick, OnRefreshBtnClick)

  void OnEnable() override;
  void Refresh() override;
  // Jobs come back by the clock alone, without new data.
  bool IsTimed() const override { return true; }
};

}  // namespace game
