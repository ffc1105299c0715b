#include "features/profile/ConfigSubpage.h"

#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Toggle.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/LanguageManager.h"
#include "settings/SettingUtil.h"
#include "startup/update/HostUtilInternal.h"
#include "startup/update/VersionManager.h"

namespace game {

static void ChooseLanguage(const std::string& name) {
  for (const LanguageKeyPrototype* language : LanguageManager::Instance()->Languages())
    if (language->ShowText == name) return LanguageManager::Instance()->ChangeLanguage(*language);
}

void ConfigSubpage::OnStart() {
  const LanguageManager& languages = *LanguageManager::Instance();
  LanguageButton->Items.clear();
  for (const LanguageKeyPrototype* language : languages.Languages())
    LanguageButton->Items.push_back(language->ShowText);
  LanguageButton->SetValue(LanguageManager::GetLanguageName(languages.CurLanguageKeyID()));
  LanguageButton->OnChange += {engine::Nobody, &ChooseLanguage};

  NotificationSelector->SetValue(SettingUtil::GetPlayerInt(EPlayerSettingKey::SendNotifications) != 0);
  VersionLabel->SetText(VersionManager::GetLocalBigVersion());
}

void ConfigSubpage::OnNotifications() {
  SettingUtil::SetPlayerInt(EPlayerSettingKey::SendNotifications, NotificationSelector->Value());
}

void ConfigSubpage::BTN_LinkPrivacyPolicy() {
  engine::Device::OpenAddress(HostUtilInternal::GetPlatformUrl("/privacy.html"));
}

REGISTER(ConfigSubpage)

}  // namespace game
