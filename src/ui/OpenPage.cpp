#include "ui/OpenPage.h"

#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

static void Open(const std::string& link, const std::string& address) {
  constexpr float readingSeconds = 5;
  if (engine::Device::OpenAddress(link)) return;
  engine::Device::CopyToClipboard(address);
  if (auto tip = DialogManager::NewDialog<TipDialog>())
    tip->ShowTerm("UI/Page/Copied", readingSeconds, {{"A1", address}});
}

void OpenPage(const std::string& address) {
  Open(address, address);
}

void WriteMail(const std::string& address, const std::string& subject, const std::string& text) {
  Open("mailto:" + address + "?subject=" + engine::UrlEscape(subject) + "&body=" + engine::UrlEscape(text),
       address);
}

}  // namespace game
