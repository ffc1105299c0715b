#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class TabStrip;
class UILoopTitleGrid;

// How the war goes, what it brings, and what has happened in this round.
class GuildBattleExplainDialog final : public GuildWindow {
 public:
  void OnInit();

  engine::Ref<TabStrip> Tabs, Lists;
  engine::Ref<engine::SceneObject> Pages;  // in the order of the tabs
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> RewardTemplate;
  engine::Ref<UILoopTitleGrid> Records;
  engine::Ref<engine::SceneObject> NoRecords;
  FIELDS(GuildWindow, Tabs, Lists, Pages, Rewards, RewardTemplate, Records, NoRecords)

  void OnTab(int page);
  void OnList(int list);
  METHODS(GuildWindow, OnTab, OnList)

  void ShowGuild(const ::GuildHallInfo&) override;
};

}  // namespace game
