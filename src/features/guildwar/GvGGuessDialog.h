/*
 * Declares the window in which the player guesses who wins a match. It is opened through SetData,
 * which picks the first tab, and each change of tab asks for a refresh that gathers the pairs
 * anew.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class Countdown;
class TabStrip;
class UILoopTitleGrid;

// Who wins? Whoever guesses right shares the pot.
class GvGGuessDialog final : public GuildWindow {
 public:
  void SetData();

  engine::Ref<TabStrip> Tabs;
  engine::Ref<UILoopTitleGrid> Pairs;
  engine::Ref<engine::SceneObject> NothingNow, NothingBefore;
  engine::Ref<Countdown> TimeLeft;
  FIELDS(GuildWindow, Tabs, Pairs, NothingNow, NothingBefore, TimeLeft)

  void OnTab(int) { RefreshSoon(); }
  METHODS(GuildWindow, OnTab)

  void ShowGuild(const ::GuildHallInfo&) override;

 private:
  void ShowTime();
};

}  // namespace game
