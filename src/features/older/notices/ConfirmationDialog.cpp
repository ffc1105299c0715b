/*
 * Puts a text in the body, looked up first if a key is given, and leaves closing to the callback
 * that yes runs.
 */
#include "features/older/notices/ConfirmationDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "startup/GameManager.h"

namespace game {

void ConfirmationDialog::Init(LocKey message) {
  Init(GameManager::GetText(message));
}

void ConfirmationDialog::Init(const std::string& message) {
  BodyText->SetText(message);
}

void ConfirmationDialog::OnYesPress() {
  if (OnYesCallback) OnYesCallback();
}

REGISTER(ConfirmationDialog)

}  // namespace game
