#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// There is a game already: the player goes on with it, or begins anew at the next start.
class ResetSelectionDialog final : public AbstractDialog {
 public:
  void OnContinueButtonPress() { CloseDialog(); }
  void OnResetButtonPress();
  METHODS(AbstractDialog, OnContinueButtonPress, OnResetButtonPress)
};

}  // namespace game
