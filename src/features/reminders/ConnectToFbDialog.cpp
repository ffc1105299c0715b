/*
 * Skipping to connect forces the warning dialog up, and confirming there closes the open dialogs
 * instead of just itself.
 */
#include "features/reminders/ConnectToFbDialog.h"

#include "engine/core/Class.h"
#include "ui/DialogManager.h"

namespace game {

void ConnectToFbDialog::OnSkip() {
  DialogManager::ForceDialog<FacebookWarningDialog>();
}

void FacebookWarningDialog::OnConfirm() {
  DialogManager::CloseAll();
}

REGISTER(ConnectToFbDialog)
REGISTER(FacebookWarningDialog)

}  // namespace game
