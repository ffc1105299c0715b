#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class GuildFlagItem;
class UILoopTitleGrid;

// The hall of the player's guild, from where all that members do together begins.
class GuildDialog final : public GuildWindow {
 public:
  // Alone: the player has just become a member.
  static void Enter();
  // On the way back from one of its battles. False when he has been sent away meanwhile.
  static bool EnterAgain();

  engine::Ref<engine::ui::Label> GuildName, Level, Experience, Announcement;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::Localizer> Count;
  engine::Ref<UILoopTitleGrid> Members;
  FIELDS(GuildWindow, GuildName, Level, Experience, Announcement, Bar, Badge, Count, Members)

  std::string HudTemplateName() const override { return "GuildTopHud"; }
  bool DoShow() override;
  void ShowGuild(const ::GuildHallInfo& guild) override;
};

}  // namespace game
