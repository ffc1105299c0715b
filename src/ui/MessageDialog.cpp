#include "ui/MessageDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/device/MainThreadQueue.h"
#include "engine/ui/Label.h"
#include "net/CommandManager.h"
#include "net/Push.h"
#include "net/SessionManager.h"
#include "push.pb.h"
#include "settings/LocalContent.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/OpenPage.h"

namespace game {

void MessageDialog::SetData(SystemTipType tipType, const std::string& content, bool needQuitGame) {
  m_systemTipType = tipType;
  m_Content = content;
  m_needQuitGame = needQuitGame;
  Close->SetActive(!EndsGame());
  m_AidLb->Host()->SetActive(false);
  m_mainDesLb->SetEnabled(true);
  switch (tipType) {
    case SystemTipType::CheckVersion:
      m_mainDesLb->SetParameter("A1", content, engine::Localizer::Refresh::Later);
      m_mainDesLb->SetTerm("UI/CheckVersion/UpdateVersionContent");
      return m_YesBtnLocalize->SetTerm("UI/CheckVersion/UpdateVersion");
    case SystemTipType::ServerMaintenance:
      m_mainDesLb->SetEnabled(false);
      m_mainDesLb->Get<engine::ui::Label>()->SetText(engine::Replace(GetLocalContent(content), "\\n", "\n"));
      return m_YesBtnLocalize->SetTerm(needQuitGame ? "UI/PAUSEUI/QUITEGAME" : "UI/COMMON/YES");
    case SystemTipType::BanPlyaer:
      return ShowToAccount("Error/24");
    case SystemTipType::ServerErrorCode:
      return ShowToAccount("Error/" + content);
    case SystemTipType::ReLogin:
      return ShowToAccount("Error/127");
  }
}

void MessageDialog::ShowToAccount(const std::string& term) {
  m_mainDesLb->SetTerm(term);
  m_YesBtnLocalize->SetTerm("Sure");
  const AccountInstance* account = AccountManager::CurrentAccount();
  m_AidLb->Host()->SetActive(account);
  if (account) m_AidLb->SetParameter("Value", account->Aid);
}

bool MessageDialog::EndsGame() const {
  return m_systemTipType == SystemTipType::BanPlyaer || m_systemTipType == SystemTipType::ReLogin ||
         (m_systemTipType == SystemTipType::ServerMaintenance && m_needQuitGame);
}

void MessageDialog::OnClickBtn() {
  if (m_systemTipType == SystemTipType::CheckVersion)
    OpenStorePage();
  else if (EndsGame())
    engine::Device::Quit();
  else
    DestroyDialog();
}

void MessageDialog::OnBackPressed() {
  EndsGame() ? engine::Device::Quit() : DestroyDialog();
}

static void ShowMessage(SystemTipType tipType, const std::string& content, bool needQuitGame) {
  auto dialog = DialogManager::PopDialog<MessageDialog>();
  if (!dialog) return;
  dialog->SetData(tipType, content, needQuitGame);
  // Who was just joining could reach neither button nor game.
  if (needQuitGame) LoadingManager::Instance()->HideLoading(LoadingType::JOIN_GAME);
}

// A change of screen closes all dialogs, and another one may want to be alone.
void MessageDialog::DoHide() {
  if (EndsGame())
    engine::MainThreadQueue::Add(
        {engine::Nobody, [type = m_systemTipType, content = m_Content, needQuitGame = m_needQuitGame] {
           ShowMessage(type, content, needQuitGame);
         }});
}

REGISTER(MessageDialog)

namespace {

const Push<::UpdateVersionPush> CheckVersionPush("push.updateVersion", [](const auto& push) {
  ShowMessage(SystemTipType::CheckVersion, push.newversion(), false);
});

const Push<::ServerUpdatePush> ServerMaintenancePush("push.serverUpdate", [](const auto& push) {
  constexpr int closes = 1, isAnnounced = 2;
  if (push.type() == closes || push.type() == isAnnounced)
    ShowMessage(SystemTipType::ServerMaintenance, push.content(), push.type() == closes);
});

const Push<Nothing> BanPlyerPush("push.banPlayer",
                                 [](const auto&) { ShowMessage(SystemTipType::BanPlyaer, "", true); });

// Somebody signed in to the account elsewhere: there is no way back into the game.
const Push<Nothing> PushNotice("push.notice", [](const auto&) {
  ShowMessage(SystemTipType::ReLogin, "", true);
  engine::MainThreadQueue::Add({engine::Nobody, [] {
                                  if (auto session = SessionManager::Instance()) session->StopService();
                                  if (auto commands = CommandManager::Instance()) commands->GiveUpAll();
                                }});
});

}  // namespace

}  // namespace game
