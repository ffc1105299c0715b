#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The way up of one family, five floors at a time.
class RaceActivityBattleLevelDialog final : public AbstractDialog {
 public:
  void OnInit(int campId);

  engine::Ref<engine::SceneObject> Stage, RewardsTitle;
  engine::Ref<engine::ui::Sprite> RaceIcon, Portrait;
  engine::Ref<engine::Localizer> RaceTip, Speech;
  engine::Ref<engine::ui::Layout> Rewards;
  engine::Ref<engine::ui::Label> BattlesLeft;
  engine::Ref<engine::ui::Button> BattleButton;
  FIELDS(AbstractDialog, Stage, RewardsTitle, RaceIcon, Portrait, RaceTip, Speech, Rewards, BattlesLeft,
         BattleButton)

  void OnRanks();
  void OnSquad();
  void OnPlay();
  METHODS(AbstractDialog, OnRanks, OnSquad, OnPlay)

  void Refresh() override;

 private:
  BattleId Battle() const;
  void ShowStage(int floor);

  int m_Camp = 0;
  int m_Floor = 0;  // as shown
};

}  // namespace game
