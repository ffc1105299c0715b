#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;

// Whom the player has found in the older league. He meets him, or looks for another one.
class PvPBattlePreviewDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Grid> EnemySquad;
  engine::Ref<engine::SceneObject> CardTemplate;
  engine::Ref<CostCell> SkipCost;
  FIELDS(AbstractDialog, EnemySquad, CardTemplate, SkipCost)

  void PlayBattle();
  void ShowSkipBattle();
  METHODS(AbstractDialog, PlayBattle, ShowSkipBattle)

  void Refresh() override;

 private:
  void OnSkip();
};

}  // namespace game
