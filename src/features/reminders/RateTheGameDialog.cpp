#include "features/reminders/RateTheGameDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Toggle.h"
#include "settings/SettingUtil.h"
#include "ui/OpenPage.h"

namespace game {

// The player is never asked again, as he is on his way to rate the game.
void RateTheGameDialog::OnRate() {
  SettingUtil::SetPlayerInt(EPlayerSettingKey::NeverAskToRate, 1);
  OpenStorePage();
  CloseDialog();
}

void RateTheGameDialog::OnSkip() {
  if (NeverAskAgainToggle->Value()) SettingUtil::SetPlayerInt(EPlayerSettingKey::NeverAskToRate, 1);
  CloseDialog();
}

REGISTER(RateTheGameDialog)

}  // namespace game
