#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Asks the player to rate the game in the store.
class RateTheGameDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Toggle> NeverAskAgainToggle;
  FIELDS(AbstractDialog, NeverAskAgainToggle)

  void OnRate();
  void OnSkip();
  METHODS(AbstractDialog, OnRate, OnSkip)

  void OnBackPressed() override { OnSkip(); }
};

}  // namespace game
