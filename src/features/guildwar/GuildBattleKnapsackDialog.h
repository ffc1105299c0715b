#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

// What the guild has in store for the war. It is bought before, and used once the war has begun.
class GuildBattleKnapsackDialog final : public GuildWindow {
 public:
  engine::Ref<engine::ui::Grid> Items;
  engine::Ref<engine::SceneObject> ItemTemplate;
  FIELDS(GuildWindow, Items, ItemTemplate)

  std::string HudTemplateName() const override { return "GuildTopHud"; }
  void ShowGuild(const ::GuildHallInfo&) override;
};

}  // namespace game
