#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What awaits the player in the battle of the day, and the chest for whoever wins it.
class DailyEventDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> TitleLabel, ObjectiveLabel, HintLabel;
  engine::Ref<engine::ui::Label> BattleTimeLabel, LivesLabel;
  engine::Ref<engine::ui::Sprite> Chest;
  engine::Ref<engine::Localizer> ChestName;
  FIELDS(AbstractDialog, TitleLabel, ObjectiveLabel, HintLabel, BattleTimeLabel, LivesLabel, Chest, ChestName)

  void OnFightBtnClick();
  METHODS(AbstractDialog, OnFightBtnClick)

  void Refresh() override;
};

// From now on there is one every day.
class DailyChallengeUnlockDialog final : public AbstractDialog {
 public:
  void OnCloseThisDialog();
  METHODS(AbstractDialog, OnCloseThisDialog)
};

}  // namespace game
