/*
 * Shows a message that closes by a cross or an OK button, and tells the caller once when it does.
 * VersionDialog shares the body and the cross, but may keep the player from closing it.
 */
#include "features/older/notices/InfoDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "ui/OpenPage.h"

namespace game {

void InfoDialog::Init(const std::string& message) {
  BodyText->SetText(message);
}

void InfoDialog::ShowOkButton() {
  OkButton->SetActive(true);
  XButton->SetActive(false);
}

void InfoDialog::OkButtonPressed() {
  // Taken out before closing: a DoReset on the way can't lose it, and a second press finds nothing
  // to call.
  const engine::Callback<> callback = std::exchange(OkButtonCallback, nullptr);
  CloseDialog();
  if (callback) callback();
}

void InfoDialog::DoReset() {
  OkButtonCallback = nullptr;
  OkButton->SetActive(false);
  XButton->SetActive(true);
}

void VersionDialog::Init(const std::string& message, bool allowClose, const std::string& address) {
  InfoDialog::Init(message);
  XButton->SetActive(allowClose);
  m_Address = address;
}

void VersionDialog::GoToAppStore() {
  OpenPage(m_Address.empty() ? StorePage() : m_Address);
}

void VersionDialog::OnBackPressed() {
  // A hidden cross means that the player must not leave, so the back key does nothing then either.
  if (XButton->IsActiveSelf()) CloseDialog();
}

REGISTER(InfoDialog)
REGISTER(AnnouncementDialog)
REGISTER(VersionDialog)

}  // namespace game
