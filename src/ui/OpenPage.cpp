#include "ui/OpenPage.h"

#include "data/GameConfig.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "platform/TessilSDKDefinition.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

static void Open(const std::string& link, const std::string& address) {
  engine::Device::OpenAddress(link, {engine::Nobody, [address] {
                                       constexpr float readingSeconds = 5;
                                       engine::Device::CopyToClipboard(address);
                                       if (auto tip = DialogManager::NewDialog<TipDialog>())
                                         tip->ShowTerm("UI/Page/Copied", readingSeconds, {{"A1", address}});
                                     }});
}

void OpenPage(const std::string& address) {
  Open(address, address);
}

std::string StorePage() {
  const GameConfig& settings = GameConfig::Get();
  const bool isApple = TessilSDKDefinition::Settings().DeviceType == "ios";
  return isApple ? settings.IOSAppStoreURL : settings.AndroidAppStoreURL;
}

void OpenStorePage() {
  OpenPage(StorePage());
}

void OpenPrivacyPolicy() {
  const std::string& page = GameConfig::Get().PrivacyPolicyURL;
  OpenPage(page.empty() ? TessilSDKDefinition::Settings().WebHost + "/privacy.html" : page);
}

void OpenTermsOfService() {
  OpenPage(TessilSDKDefinition::Settings().WebHost + "/service.html");
}

void WriteMail(const std::string& address, const std::string& subject, const std::string& text) {
  Open("mailto:" + address + "?subject=" + engine::UrlEscape(subject) + "&body=" + engine::UrlEscape(text),
       address);
}

}  // namespace game
