/*
 * Closes the dialog, then opens the page whose address GameConfig holds.
 */
#include "features/reminders/LikeFbDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "ui/OpenPage.h"

namespace game {

void LikeFbDialog::OnLike() {
  CloseDialog();
  OpenPage(GameConfig::Get().Facebook.PageURL);
}

REGISTER(LikeFbDialog)

}  // namespace game
