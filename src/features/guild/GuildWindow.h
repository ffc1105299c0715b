#pragma once

#include "ui/AbstractDialog.h"

class GuildHallInfo;

namespace game {

// A window that belongs to the player's guild. It goes when he is in none any more.
class GuildWindow : public AbstractDialog {
 public:
  // How the guild is now.
  virtual void ShowGuild(const ::GuildHallInfo&) {}

  void Refresh() override;
};

}  // namespace game
