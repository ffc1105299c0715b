#include "features/older/dailyevents/DailyEventDialog.h"

#include "battle/screen/BattleReadyDialog.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

void DailyEventDialog::Refresh() {
  const auto& manager = PlayerData::Get().Record<DailyEventsManager>();
  const DailyEventPrototype* event = manager.CurrentEvent;
  if (!event) return CloseDialog();
  TitleLabel->SetTerm(event->Title);
  ObjectiveLabel->SetTerm(event->description);
  HintLabel->SetTerm(event->Hint);
  BattleTimeLabel->SetText(TimeUtils::FormatShotTime(static_cast<int>(event->eventBattle->BattleTime)));
  LivesLabel->SetText(engine::Format("{0} / {1}", manager.Lives, event->lives));
  Chest->SetSpriteName(event->eventRewardChest->Template);
  ChestName->SetTerm(event->eventRewardChest->LocKey);
}

void DailyEventDialog::OnFightBtnClick() {
  CloseDialog();
  DialogManager::PopDialog<BattleReadyDialog>()->OnInit({DailyEventType});
}

void DailyChallengeUnlockDialog::OnCloseThisDialog() {
  CloseDialog();
  DialogManager::PopDialog<DailyEventDialog>();
}

REGISTER(DailyEventDialog)
REGISTER(DailyChallengeUnlockDialog)

}  // namespace game
