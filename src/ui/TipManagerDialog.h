#pragma once

#include <string>

#include "engine/core/EnumTable.h"
#include "engine/text/Localizer.h"
#include "ui/AbstractDialog.h"

namespace game {

// Confirm; or cancel beside confirm; or cancel beside go.
ENUM(MessageBoxShowBtnType, ONE, TWO, GO);

// A question or a message with buttons:
//   DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "Guild/Leave",
//                                                      engine::Bind<&GuildDialog::Leave>(this));
// Each of its actions runs at most once.
class TipManagerDialog final : public AbstractDialog {
 public:
  void Show(MessageBoxShowBtnType type, const std::string& term, engine::Callback<> sureAction = nullptr,
            engine::Callback<> closeAction = nullptr, std::vector<engine::TextParameter> parameters = {});

  engine::Ref<engine::Localizer> m_ContentLabel;
  engine::Ref<engine::SceneObject> m_SureBtn, m_RightBtn, m_LeftBtn, m_GoBtn;
  FIELDS(AbstractDialog, m_ContentLabel, m_SureBtn, m_RightBtn, m_LeftBtn, m_GoBtn)

  // Sure, right and go; and left.
  void OnSure();
  void OnCancel();
  METHODS(AbstractDialog, OnSure, OnCancel)

  void OnBackPressed() override { OnCancel(); }

 private:
  engine::Callback<> m_sureAction, m_closeAction;
};

}  // namespace game
