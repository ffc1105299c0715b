#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

struct BattleSave;

// After a defeat on an old map: what it still brought, and which goals the player has reached there so far.
class PvELoseDialog final : public AbstractDialog {
 public:
  // With the gold that he picked up meanwhile. The battle has its row.
  void SetData(const BattleSave& battle, int pickedUpGold);

  engine::Ref<engine::ui::Label> GoldLabel, XPLabel;
  engine::Ref<engine::SceneObject> Goals;  // by GateObjective
  FIELDS(AbstractDialog, GoldLabel, XPLabel, Goals)

  void BTN_BackToMainScreen();
  METHODS(AbstractDialog, BTN_BackToMainScreen)
  void OnBackPressed() override { BTN_BackToMainScreen(); }
};

}  // namespace game
