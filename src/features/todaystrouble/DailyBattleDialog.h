#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class Countdown;
class TabStrip;

// The battles of the story that come back every day, a few times each.
class DailyBattleDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<TabStrip> Chapters;
  engine::Ref<engine::SceneObject> UnitRoot;  // where the leading enemy stands
  engine::Ref<engine::ui::Grid> Rewards, HeroesUsed;
  engine::Ref<engine::SceneObject> EmptyNode;
  engine::Ref<Countdown> TimerLabel;  // until the next day
  engine::Ref<engine::Localizer> BattleBtnDes;
  engine::Ref<engine::ui::Label> BattlesLeft;
  FIELDS(AbstractDialog, Chapters, UnitRoot, Rewards, HeroesUsed, EmptyNode, TimerLabel, BattleBtnDes,
         BattlesLeft)

  void OnChangeTab(int chapter);
  void OnBattleBtnClick();
  METHODS(AbstractDialog, OnChangeTab, OnBattleBtnClick)

 private:
  void Show();
};

}  // namespace game
