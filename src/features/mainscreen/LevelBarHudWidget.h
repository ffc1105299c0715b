#pragma once

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

// Who the player is: his portrait, name and level.
class LevelBarHudWidget final : public Refreshed {
 public:
  engine::Ref<engine::ui::Label> PlayerName, PlayerLevelLabel, PlayerExp;
  engine::Ref<engine::ui::Sprite> PlayerIconSprite;
  engine::Ref<engine::ui::Sprite> AvatarBgIcon, AvatarFgIcon;  // his frame
  engine::Ref<engine::ui::ProgressBar> PlayerLevelProgress;
  FIELDS(Refreshed, PlayerName, PlayerLevelLabel, PlayerExp, PlayerIconSprite, AvatarBgIcon, AvatarFgIcon,
         PlayerLevelProgress)

  void OnClick();
  METHODS(Refreshed, OnClick)

  void Refresh() override;
};

}  // namespace game
