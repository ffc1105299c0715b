#pragma once

#include <string>

#include "engine/core/EnumTable.h"
#include "engine/text/Localizer.h"
#include "ui/AbstractDialog.h"

namespace game {

ENUM(SystemTipType, CheckVersion, ServerMaintenance, BanPlyaer, ServerErrorCode = 998, ReLogin);

// What the server tells everybody, or only this account: a new version, maintenance, an account that was
// closed.
class MessageDialog final : public AbstractDialog {
 public:
  // The content is the new version, the server's own words, or the number of an error.
  void SetData(SystemTipType tipType, const std::string& content = "", bool needQuitGame = false);

  engine::Ref<engine::Localizer> m_mainDesLb, m_YesBtnLocalize;
  engine::Ref<engine::Localizer> m_AidLb;  // the number of the account, for whoever writes to us
  engine::Ref<engine::SceneObject> Close;
  FIELDS(AbstractDialog, m_mainDesLb, m_YesBtnLocalize, m_AidLb, Close)

  void OnClickBtn();
  METHODS(AbstractDialog, OnClickBtn)

  void OnBackPressed() override;
  void DoHide() override;

 private:
  // There is no way past it, back into the game.
  bool EndsGame() const;
  void ShowToAccount(const std::string& term);

  SystemTipType m_systemTipType = SystemTipType::CheckVersion;
  std::string m_Content;
  bool m_needQuitGame = false;
};

}  // namespace game
