#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class GuildHallInfo;

namespace game {

// A window that belongs to the player's guild. It goes when he is in none any more.
class GuildWindow : public AbstractDialog {
 public:
  // How the guild is now.
  virtual void ShowGuild(const ::GuildHallInfo&) {}

  void Refresh() override;

 protected:
  // How far it is to the next level of something; `needed` is 0 when there is none.
  static void ShowProgress(int64_t experience, int needed, engine::ui::ProgressBar& bar,
                           engine::ui::Label& text);
};

}  // namespace game
