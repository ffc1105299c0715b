#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// What a lost battle still brought.
class LoseDialog : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Label> GoldLabel, XPLabel;
  FIELDS(AbstractDialog, GoldLabel, XPLabel)

  void BTN_BackToMainScreen();
  METHODS(AbstractDialog, BTN_BackToMainScreen)
  void OnBackPressed() override { BTN_BackToMainScreen(); }

 protected:
  // With the gold that the player picked up meanwhile, if a setting leaves it to him.
  void ShowLoss(int64_t gold, int64_t experience, int pickedUpGold);
};

}  // namespace game
