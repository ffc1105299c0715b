#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class ChestDisplay;
class CostCell;
class Countdown;

// What awaits the player in the battle of the day, and the chest for whoever wins it.
class DailyEventDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> TitleLabel, ObjectiveLabel, HintLabel;
  engine::Ref<engine::ui::Sprite> Icon, EventBG, EventImg;
  engine::Ref<engine::SceneObject> UnitParentNode;  // somebody stands there
  engine::Ref<engine::ui::Label> BattleTimeLabel, LivesLabel, WinsLabel;
  engine::Ref<Countdown> TimeRemainingLabel;
  engine::Ref<ChestDisplay> Chest;
  engine::Ref<engine::ui::Grid> PickupGrid;  // of which he may take one along
  engine::Ref<engine::SceneObject> PickupTemplate;
  engine::Ref<CostCell> EntryCost;  // once his lives are spent
  FIELDS(AbstractDialog, TitleLabel, ObjectiveLabel, HintLabel, Icon, EventBG, EventImg, UnitParentNode,
         BattleTimeLabel, LivesLabel, WinsLabel, TimeRemainingLabel, Chest, PickupGrid, PickupTemplate,
         EntryCost)

  void OnFightBtnClick();
  METHODS(AbstractDialog, OnFightBtnClick)

  bool DoShow() override;
  void Refresh() override;
};

// From now on there is one every day.
class DailyChallengeUnlockDialog final : public AbstractDialog {
 public:
  void OnCloseThisDialog();
  METHODS(AbstractDialog, OnCloseThisDialog)
};

}  // namespace game
