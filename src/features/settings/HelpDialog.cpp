/*
 * Opens the support forum or the game's page, reading the address from GameConfig at each press.
 */
#include "features/settings/HelpDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "ui/OpenPage.h"

namespace game {

void HelpDialog::OnForum() {
  OpenPage(GameConfig::Get().SupportForumLink);
}

void HelpDialog::OnPage() {
  OpenPage(GameConfig::Get().Facebook.PageURL);
}

REGISTER(HelpDialog)

}  // namespace game
