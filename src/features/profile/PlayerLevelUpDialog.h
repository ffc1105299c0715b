#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Tells what a new level brings. It goes by itself, or at a tap.
class PlayerLevelUpDialog final : public AbstractDialog {
 public:
  // Opens it when the player has risen since the last time.
  static void Congratulate();

  void Show(int newLevel);
  bool DoShow() override;

  engine::Ref<engine::Localizer> TopLevelLb;
  engine::Ref<engine::ui::Label> OldLevelLb, NewLevelLb, OldArmyLevelLb, NewArmyLevelLb, OldEnergyLb,
      NewEnergyLb;
  engine::Ref<engine::SceneObject> CardsBefore;  // shown when they gain by it
  FIELDS(AbstractDialog, TopLevelLb, OldLevelLb, NewLevelLb, OldArmyLevelLb, NewArmyLevelLb, OldEnergyLb,
         NewEnergyLb, CardsBefore)
};

}  // namespace game
