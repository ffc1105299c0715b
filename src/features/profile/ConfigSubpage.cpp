/*
 * Ties the toggles of the settings page to SettingUtil. OnStart reads the stored settings into
 * them, and each toggle's handler writes its value back at once, so there is no separate step for
 * saving. The page also shows the local version and opens the privacy policy.
 */
#include "features/profile/ConfigSubpage.h"

#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "settings/SettingUtil.h"
#include "startup/update/HostUtilInternal.h"
#include "startup/update/VersionManager.h"

namespace game {

void ConfigSubpage::OnStart() {
  // Stored as a number: 0 is off, anything else is on.
  NotificationSelector->SetValue(SettingUtil::GetPlayerInt(EPlayerSettingKey::SendNotifications) != 0);
  ShowUnitHpSelector->SetValue(SettingUtil::GetShowHPBarsAboveUnits());
  ShowDamagTextSelector->SetValue(SettingUtil::GetShowDamageText());
  VersionLabel->SetText(VersionManager::GetLocalBigVersion());
}

void ConfigSubpage::OnNotifications() {
  SettingUtil::SetPlayerInt(EPlayerSettingKey::SendNotifications, NotificationSelector->Value());
}

void ConfigSubpage::OnUnitHp() {
  SettingUtil::SetShowHPBarsAboveUnits(ShowUnitHpSelector->Value());
}

void ConfigSubpage::OnDamageText() {
  SettingUtil::SetShowDamageText(ShowDamagTextSelector->Value());
}

void ConfigSubpage::BTN_LinkPrivacyPolicy() {
  engine::Device::OpenAddress(HostUtilInternal::GetPlatformUrl("/privacy.html"));
}

REGISTER(ConfigSubpage)

}  // namespace game
