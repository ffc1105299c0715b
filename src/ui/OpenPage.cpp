#include "ui/OpenPage.h"

#include "engine/device/Device.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

void OpenPage(const std::string& address) {
  constexpr float readingSeconds = 5;
  if (engine::Device::OpenAddress(address)) return;
  engine::Device::CopyToClipboard(address);
  if (auto tip = DialogManager::NewDialog<TipDialog>())
    tip->ShowTerm("UI/Page/Copied", readingSeconds, {{"A1", address}});
}

}  // namespace game
