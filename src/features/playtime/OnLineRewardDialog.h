/*
 * Declares the window's widgets and names them in FIELDS, overrides Refresh, and reports itself as
 * timed.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// A forward declaration is enough, as only a Ref to it is held here.
class Countdown;

// All rewards for time spent in the game.
class OnLineRewardDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> RewardTemplate;
  engine::Ref<engine::ui::Label> TotalTimeLb;
  engine::Ref<Countdown> RemainTimeLb;
  FIELDS(AbstractDialog, Rewards, RewardTemplate, TotalTimeLb, RemainTimeLb)

  void Refresh() override;
  bool IsTimed() const override { return true; }
};

}  // namespace game
