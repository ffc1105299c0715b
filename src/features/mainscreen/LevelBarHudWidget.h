#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// Who the player is: his portrait, name and level.
class LevelBarHudWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> PlayerName, PlayerLevelLabel, PlayerExp;
  engine::Ref<engine::ui::Sprite> PlayerIconSprite;
  engine::Ref<engine::ui::Sprite> AvatarBgIcon, AvatarFgIcon;  // his frame
  engine::Ref<engine::ui::ProgressBar> PlayerLevelProgress;
  FIELDS(Component, PlayerName, PlayerLevelLabel, PlayerExp, PlayerIconSprite, AvatarBgIcon, AvatarFgIcon,
         PlayerLevelProgress)

  void OnClick();
  METHODS(Component, OnClick)

  void OnStart() override;
  void OnEnable() override { UpdateHUD(); }

 private:
  void UpdateHUD();
};

}  // namespace game
