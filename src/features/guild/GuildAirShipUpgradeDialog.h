#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

// The airship, and the next one as a wish, which gets less pale with each gift.
class GuildAirShipUpgradeDialog final : public GuildWindow {
 public:
  engine::Ref<engine::ui::Sprite> Ship, NextShip;
  engine::Ref<engine::ui::Label> Level, NextLevel, Bunker, Discount;
  engine::Ref<engine::SceneObject> Next;  // while there is one
  engine::Ref<engine::ui::Grid> Rewards;  // that are new there, or more
  engine::Ref<engine::ui::Grid> Materials;
  engine::Ref<engine::SceneObject> MaterialTemplate;
  FIELDS(GuildWindow, Ship, NextShip, Level, NextLevel, Bunker, Discount, Next, Rewards, Materials,
         MaterialTemplate)

  void ShowGuild(const ::GuildHallInfo& guild) override;

 private:
  void ShowRewards();
};

}  // namespace game
