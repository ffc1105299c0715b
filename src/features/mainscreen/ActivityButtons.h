#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

// The buttons of what comes and goes: presents of the day, passes, offers. Each is there while its
// FeatureDoor is open. The player may fold them down to the first.
class ActivityButtons final : public Refreshed {
 public:
  engine::Ref<engine::ui::Grid> Buttons;
  engine::Ref<engine::SceneObject> Arrow;
  engine::Ref<engine::SceneObject> FoldedNews;  // the red point of those that are folded away
  FIELDS(Refreshed, Buttons, Arrow, FoldedNews)

  void OnFoldBtnClick();
  METHODS(Refreshed, OnFoldBtnClick)

  void Refresh() override;
  bool IsTimed() const override { return true; }
};

}  // namespace game
