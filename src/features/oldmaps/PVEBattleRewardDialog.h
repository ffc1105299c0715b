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

  // Nothing while another one turns, or when he has chosen all.
  void Choose(PVEBattleRewardUnit* card);

 private:
  engine::Routine Turn(engine::Ref<PVEBattleRewardUnit> card);
  // What it brings is the player's from then on, whatever becomes of the dialog.
  void Reveal(PVEBattleRewardUnit& card);
  engine::Routine RevealOthers();
  // By its weight among those of the battle; none when the battle gives none.
  const BattleReward* Roll() const;
  void ShowChoice();
  const engine::SceneObject& GoalAt(size_t objective) const;

  const PvEBattlePrototype* m_Battle = nullptr;
  bool m_IsAnimating = false;
  std::vector<size_t> m_GoalsToTick;  // by GateObjective: a card is still to be chosen for each
};

}  // namespace game
