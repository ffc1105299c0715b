/*
 * Shows what a tired card costs to bring along and passes the player's yes to the caller's
 * callback.
 */
#include "features/older/notices/FatigueWarningDialog.h"

#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "settings/I18NManager.h"
#include "settings/LocKey.h"
#include "startup/GameManager.h"

namespace game {

void FatigueWarningDialog::Init(engine::Callback<> payCallback) {
  m_PayCallback = std::move(payCallback);
  // Set before the text is fetched, so that the price is there when it's put together.
  I18NManager::SetToken("cost", engine::ToText(GameConfig::Get().Squads.UnitFatigueCost, "N0"));
  FatigueBodyLabel->SetText(GameManager::GetText(LocKey::UI_DIALOG_FATIGUE_BODY));
}

void FatigueWarningDialog::OnPay() {
  CloseDialog();
  if (m_PayCallback) m_PayCallback();
}

REGISTER(FatigueWarningDialog)

}  // namespace game
