#include "features/guild/GuildWindow.h"

#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/guild/GuildManager.h"

namespace game {

void GuildWindow::Refresh() {
  if (const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo()) ShowGuild(*guild);
}

void GuildWindow::ShowProgress(int64_t experience, int needed, engine::ui::ProgressBar& bar,
                               engine::ui::Label& text) {
  bar.SetValue(needed > 0 ? static_cast<float>(experience) / static_cast<float>(needed) : 1);
  text.SetText(needed > 0 ? engine::Format("{0:n0} / {1:n0}", experience, needed)
                          : engine::Language::Text("UI/Common/Max"));
}

}  // namespace game
