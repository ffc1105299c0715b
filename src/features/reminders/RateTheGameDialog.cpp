#include "features/reminders/RateTheGameDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/ui/Toggle.h"
#include "settings/SettingUtil.h"

namespace game {

void RateTheGameDialog::OnRate() {
  engine::Device::OpenAddress(GameConfig::Get().AndroidAppStoreURL);
  CloseDialog();
}

void RateTheGameDialog::OnSkip() {
  if (NeverAskAgainToggle->Value()) SettingUtil::SetPlayerInt(EPlayerSettingKey::NeverAskToRate, 1);
  CloseDialog();
}

REGISTER(RateTheGameDialog)

}  // namespace game
