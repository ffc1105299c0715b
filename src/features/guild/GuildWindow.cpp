#include "features/guild/GuildWindow.h"

#include "features/guild/GuildManager.h"

namespace game {

void GuildWindow::Refresh() {
  if (const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo()) ShowGuild(*guild);
}

}  // namespace game
