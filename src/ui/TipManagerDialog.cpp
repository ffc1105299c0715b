/*
 * Fills a box with a text and the buttons for its type, and keeps an action for each way out.
 * OnSure and OnCancel each take their action out, destroy the box and then run the action, if
 * there is one.
 */
#include "ui/TipManagerDialog.h"

#include "engine/core/Class.h"

namespace game {

void TipManagerDialog::Show(MessageBoxShowBtnType type, const std::string& term,
                            engine::Callback<> sureAction, engine::Callback<> closeAction,
                            std::vector<engine::TextParameter> parameters) {
  m_ContentLabel->Parameters = std::move(parameters);
  m_ContentLabel->SetTerm(term);
  m_SureBtn->SetActive(type == MessageBoxShowBtnType::ONE);
  m_LeftBtn->SetActive(type != MessageBoxShowBtnType::ONE);
  m_RightBtn->SetActive(type == MessageBoxShowBtnType::TWO);
  m_GoBtn->SetActive(type == MessageBoxShowBtnType::GO);
  m_sureAction = std::move(sureAction);
  m_closeAction = std::move(closeAction);
}

void TipManagerDialog::OnSure() {
  // The action may open another box, for which this one makes way.
  engine::Callback<> action = std::exchange(m_sureAction, nullptr);
  // The action is held in a local by now, so it outlives the box, and a second tap finds the
  // member empty.
  DestroyDialog();
  if (action) action();
}

void TipManagerDialog::OnCancel() {
  // The back button ends here as well, so it counts as a cancel.
  engine::Callback<> action = std::exchange(m_closeAction, nullptr);
  DestroyDialog();
  if (action) action();
}

REGISTER(TipManagerDialog)

}  // namespace game
