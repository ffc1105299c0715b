/*
 * Fills a notice about the servers from the texts of InitLocalTextDataManager, not from
 * GameManager as other dialogs do, and offers to quit the game or open its Facebook page.
 */
#include "features/older/notices/MessageExtraDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "settings/InitLocalTextDataManager.h"

namespace game {

void MessageExtraDialog::SetData(const std::string& content) {
  const DownLoadLanguagePrototype& texts = InitLocalTextDataManager::Instance()->GetCurPrototype();
  Title->SetText(texts.ServerUpdate_Title);
  SubTitle->SetText(texts.ServerUpdate_SubTitle);
  BtnDes->SetText(texts.ServerUpdate_BtnDes);
  Content->SetText(content);
}

void MessageExtraDialog::OnYesClick() {
  engine::Device::Quit();
}

void MessageExtraDialog::OpenFacebook() {
  const auto& settings = GameConfig::Get().Facebook;
  bool hasApp = engine::Device::IsAppInstalled("com.facebook.katana");
  engine::Device::OpenAddress(hasApp ? "fb://page/" + settings.PageID : settings.PageURL);
}

REGISTER(MessageExtraDialog)

}  // namespace game
