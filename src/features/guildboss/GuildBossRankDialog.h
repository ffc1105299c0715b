#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"
#include "ui/RankingList.h"

namespace game {

class TabStrip;

enum class BossRankType { Personal = 1, Guild };

// Who has done how much to the boss this week: people, or whole guilds.
class GuildBossRankDialog final : public GuildWindow {
 public:
  engine::Ref<TabStrip> Tabs;
  engine::Ref<RankingList> Ranks;
  FIELDS(GuildWindow, Tabs, Ranks)

  void OnTab(int type);
  METHODS(GuildWindow, OnTab)

  void ShowGuild(const ::GuildHallInfo& guild) override;

 private:
  void ShowEntries();

  std::map<int, std::vector<RankEntry>> m_Entries;  // by tab
};

}  // namespace game
