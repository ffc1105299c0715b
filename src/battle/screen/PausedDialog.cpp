#include "battle/screen/PausedDialog.h"

#include "battle/modes/BattleMode.h"
#include "battle/screen/BattleAdverts.h"
#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/mainscreen/MainScreenView.h"
#include "foundation/EventManager.h"
#include "foundation/Events.h"
#include "foundation/OriginalTimeUtils.h"
#include "foundation/TransformExtensions.h"
#include "platform/AdTipsDialog.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"
#include "ui/TransitionEffectManager.h"

namespace game {

bool PausedDialog::DoShow() {
  if (!StageManager::FindBattle()) return false;
  OriginalTimeUtils::Pause();
  EventManager::AddListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  const BattleId& id = StageManager::FindBattle()->Id;
  StageName->SetTerm(BattleMode::Of(id.Type).Title(id));
  bool isOffered = BattleAdverts::IsStartOverOffered(id);
  StartOver->SetActive(isOffered);
  TransformExtensions::SetLocalX(GiveUp, isOffered ? -350 : -270);
  return AbstractDialog::DoShow();
}

void PausedDialog::DoHide() {
  EventManager::RemoveListener<GameResumedEvent, &PausedDialog::OnResumed>(this);
  OriginalTimeUtils::Resume();
}

void PausedDialog::OnResumed() {
  CloseDialog();
}

void PausedDialog::OnRestartBtnClick() {
  DialogManager::PopDialog<AdTipsDialog>()->OnInit(BattleAdverts::StartOver, "");
}

void PausedDialog::BTN_BackToMainScreen() {
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/PAUSEUI/PAUSEGAMEDES",
                                                     engine::Bind<&PausedDialog::Quit>(this));
}

void PausedDialog::Quit() {
  EventManager::QueueEvent(GameQuitEvent{&StageManager::FindBattle()->Prototype});
  TransitionEffectManager::ChangeState<MainScreenState>();
}

REGISTER(PausedDialog)

}  // namespace game
