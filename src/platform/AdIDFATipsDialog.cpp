#include "platform/AdIDFATipsDialog.h"

#include "engine/core/Class.h"
#include "model/LoginStep.h"
#include "settings/SettingUtil.h"

namespace game {

// It may be shown once in each run.
const LoginStep unseen(LoginStep::FirstLogin,
                       [](PlayerData&, const ::Init&) { SettingUtil::SetIosIDFAState(0); });

void AdIDFATipsDialog::OnAnswer() {
  CloseDialog();
  SettingUtil::SetIosIDFAState(1);
}

REGISTER(AdIDFATipsDialog)

}  // namespace game
