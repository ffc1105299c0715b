#include "features/older/dailyevents/EventLoseDialog.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "features/older/chests/ChestDisplay.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "model/PlayerData.h"

namespace game {

bool EventLoseDialog::DoShow() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle || battle->Id.Type != DailyEventType) return false;
  const DailyEventPrototype& event = *PlayerData::Get().Record<DailyEventsManager>().CurrentEvent;
  ShowLoss(event.eventBattle->LossGold, event.eventBattle->LossExperiencePoint, battle->PickupGoldReward);
  Chest->Init(*event.eventRewardChest);
  return AbstractDialog::DoShow();
}

REGISTER(EventLoseDialog)

}  // namespace game
