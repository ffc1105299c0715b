/*
 * Both buttons close the dialog; the reset button first has GameManager note that the player
 * starts anew.
 */
#include "features/older/notices/ResetSelectionDialog.h"

#include "engine/core/Class.h"
#include "startup/GameManager.h"

namespace game {

void ResetSelectionDialog::OnResetButtonPress() {
  GameManager::ResetPlayerOnStart();
  CloseDialog();
}

REGISTER(ResetSelectionDialog)

}  // namespace game
