#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class TabStrip;

// All about the season: who meets whom, who is how good, and who has won before.
class GvGScheduleDialog final : public GuildWindow {
 public:
  // From the first tab.
  void SetData();

  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Pages;  // in the order of the tabs
  FIELDS(GuildWindow, Tabs, Pages)

  void OnTab(int page);
  void OnMap();
  void OnGuess();
  METHODS(GuildWindow, OnTab, OnMap, OnGuess)
};

}  // namespace game
