#include "features/tutorials/TutorialPrototype.h"
#include "features/tutorials/TutorialsManager.h"
#include "model/LoginStep.h"
#include "model/UnLockManager.h"
#include "model/UnlockPrototype.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {

// Whoever comes from another device has seen there what opened, and heard what it is for.
const LoginStep arrival(LoginStep::LoggedIn, [](PlayerData&, const ::Init&) {
  if (SettingUtil::GetPlayerInt(EPlayerSettingKey::HasPlayedHere) != 0) return;
  SettingUtil::SetPlayerInt(EPlayerSettingKey::HasPlayedHere, 1);
  for (const UnlockPrototype& feature : UnlockDatas)
    if (UnLockManager::IsFunctionOpen(feature.Id)) SettingUtil::SetUnLockFunctionPlayTween(feature.Id, 1);
  for (const TutorialPrototype& section : TutorialDatas)
    if (!section.Feature.empty() && UnLockManager::IsFunctionOpen(section.Feature))
      TutorialsManager::MarkKnown(section.Id);
});

}  // namespace

}  // namespace game
