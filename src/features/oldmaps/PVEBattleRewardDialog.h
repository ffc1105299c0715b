#pragma once

#include "engine/ui/Widgets.h"
#include "features/oldmaps/BattleSave.h"
#include "ui/AbstractDialog.h"

namespace game {

class PVEBattleRewardUnit;
struct BattleReward;
struct PvEBattlePrototype;

// After a victory on an old map: the player turns one of five cards for each goal that he has reached for the
// first time. Then he sees what lay under the others.
class PVEBattleRewardDialog final : public AbstractDialog {
 public:
  void SetData(const PvEBattlePrototype& battle, const GateGoals& reached, const GateGoals& reachedNow);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<engine::SceneObject> Cards;
  engine::Ref<engine::SceneObject> Unharmed, Victory, InTime;
  engine::Ref<engine::ui::Button> Onwards;
  FIELDS(AbstractDialog, Title, Cards, Unharmed, Victory, InTime, Onwards)

  void OnOnwards();
  METHODS(AbstractDialog, OnOnwards)
  void OnBackPressed() override { OnOnwards(); }

  // It turns after those that he has chosen before. Nothing when he has chosen all.
  void Choose(PVEBattleRewardUnit* card);

 private:
  engine::Routine TurnChosen();
  engine::Routine Turn(PVEBattleRewardUnit& card);
  // What it brings is the player's from then on, whatever becomes of the dialog.
  void Reveal(PVEBattleRewardUnit& card);
  engine::Routine RevealOthers();
  // By its weight among those of the battle; none when the battle gives none.
  const BattleReward* Roll() const;
  void ShowChoice();
  const engine::SceneObject& GoalAt(size_t objective) const;

  const PvEBattlePrototype* m_Battle = nullptr;
  std::vector<size_t> m_GoalsToTick;  // by GateObjective: a card is still to be turned for each
  std::vector<PVEBattleRewardUnit*> m_Chosen;  // that are still to be turned; the first one turns
};

}  // namespace game
