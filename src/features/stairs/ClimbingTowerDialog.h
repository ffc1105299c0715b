#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class BaseItemCell;
class PlayerIconCell;
class UILoopTitleGrid;

// The Stairs: a battle on each floor, first up the tower and then down into its cellar.
class ClimbingTowerDialog final : public AbstractDialog {
 public:
  void OnInit();
  // "Floor 7", in the player's language. Those of the cellar begin again at 1.
  static std::string FloorName(int floor);

  engine::Ref<engine::SceneObject> Night;  // it is darker below
  // The whole way at a glance, and the player on it. Their height is that of the way.
  engine::Ref<engine::ui::Widget> Tower, Cellar;
  engine::Ref<PlayerIconCell> Here;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<UILoopTitleGrid> Floors;
  // What there is for whoever climbs so far in time.
  engine::Ref<engine::SceneObject> Goal, Claim;
  engine::Ref<engine::Localizer> GoalText, Speech;
  engine::Ref<BaseItemCell> GoalReward;
  FIELDS(AbstractDialog, Night, Tower, Cellar, Here, View, Floors, Goal, Claim, GoalText, Speech, GoalReward)

  void OnRanks();
  void OnClaim();
  METHODS(AbstractDialog, OnRanks, OnClaim)

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  void PlayMovie();
  void ShowFloors();
  void ShowWay();
  void ShowGoal();
  void ShowSpeech();
  void ShowLine(int line) const;

  int m_Level = 0;  // the floor that is shown as the next one
};

}  // namespace game
