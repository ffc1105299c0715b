#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;
class TabStrip;

// Whom the player has found in the older league. He meets him, or looks for another one.
class PvPBattlePreviewDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> EnemySquad, PlayerSquad;
  engine::Ref<TabStrip> Squads;
  engine::Ref<engine::SceneObject> CardTemplate;
  engine::Ref<CostCell> SkipCost;
  FIELDS(AbstractDialog, EnemySquad, PlayerSquad, Squads, CardTemplate, SkipCost)

  void PlayBattle();
  void ShowSkipBattle();
  void OnSquad(int index);
  METHODS(AbstractDialog, PlayBattle, ShowSkipBattle, OnSquad)

  void Refresh() override;

 private:
  void OnSkip();
};

}  // namespace game
