#pragma once

#include "battle/sim/BattleId.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class Countdown;
struct FunnyChallengeBattlePrototype;

// House Rules: another rule each week, in levels that get harder, and three odd wishes each day.
class FunnyBattleDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::Localizer> RuleName, RuleText;
  engine::Ref<engine::ui::Grid> Levels;
  engine::Ref<engine::SceneObject> LevelTemplate;
  engine::Ref<engine::ui::Grid> Wishes;
  engine::Ref<engine::SceneObject> WishTemplate;
  engine::Ref<engine::Localizer> RewardTitle;  // for the first time, or for each time
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> SweepButton;
  engine::Ref<CostCell> SweepPrice;
  engine::Ref<engine::ui::Label> BattlesLeft;
  engine::Ref<Countdown> TimeLeft;
  engine::Ref<engine::SceneObject> Figure;  // who waits at the chosen level
  FIELDS(AbstractDialog, RuleName, RuleText, Levels, LevelTemplate, Wishes, WishTemplate, RewardTitle,
         Rewards, SweepButton, SweepPrice, BattlesLeft, TimeLeft, Figure)

  void OnBattle();
  void OnSweep();
  void OnRewards();
  METHODS(AbstractDialog, OnBattle, OnSweep, OnRewards)

  // For the buttons of the levels.
  void Choose(int level);

  void Refresh() override;

 private:
  BattleId Battle() const;
  void ShowLevels(const std::vector<const FunnyChallengeBattlePrototype*>& levels);
  void ShowChosen();
  void ShowFigure(const FunnyChallengeBattlePrototype& level);

  int m_Open = 0;    // the last level that the player may enter
  int m_Chosen = 0;  // that one, until he chooses another
};

}  // namespace game
