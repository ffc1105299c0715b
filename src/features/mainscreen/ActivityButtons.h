#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The buttons of what comes and goes: presents of the day, passes, offers. Each is there once its feature is.
// The player may fold them down to the first.
class ActivityButtons final : public engine::Component {
 public:
  engine::Ref<engine::ui::Grid> Buttons;
  engine::Ref<engine::SceneObject> Arrow;
  FIELDS(Component, Buttons, Arrow)

  void OnFoldBtnClick();
  METHODS(Component, OnFoldBtnClick)

  void OnEnable() override { ShowActivityBtns(); }

 private:
  void ShowActivityBtns();
};

}  // namespace game
