#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;
class UILoopTitleGrid;

// What each league pays, every week and at the end of a season.
class ArenaPvpBattleRankLevelRewardDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<TabStrip> Tabs;
  engine::Ref<UILoopTitleGrid> Leagues;
  FIELDS(AbstractDialog, Tabs, Leagues)

  void OnSetReward(int tab);
  METHODS(AbstractDialog, OnSetReward)
};

}  // namespace game
