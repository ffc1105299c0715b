#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

// The buttons of what comes and goes: presents of the day, passes, offers. Each is there while its
// FeatureDoor is open. The player may fold away those that have nothing new, but for the first.
class ActivityButtons final : public Refreshed {
 public:
  engine::Ref<engine::ui::Grid> Buttons;
  engine::Ref<engine::SceneObject> Arrow;
  FIELDS(Refreshed, Buttons, Arrow)

  void OnFoldBtnClick();
  METHODS(Refreshed, OnFoldBtnClick)

  void Refresh() override;
  bool IsTimed() const override { return true; }
};

}  // namespace game
