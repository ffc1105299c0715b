#pragma once

#include "features/guild/GuildWindow.h"

namespace game {

// What the guild does at certain times: the war, and two kinds of weekends.
class GuildEventDialog final : public GuildWindow {
 public:
  std::string HudTemplateName() const override { return "GuildTopHud"; }
  void ShowGuild(const ::GuildHallInfo&) override {}
};

}  // namespace game
