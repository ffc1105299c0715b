/*
 * Adds up what a lost event battle brought, hands it to the base dialog's labels and shows the
 * chest of the current event. SetData reads the battle's picked-up gold, so it has to run while
 * StageManager still has that battle.
 */
#include "features/older/dailyevents/EventLoseDialog.h"

#include "battle/sim/driver/StageManager.h"
#include "engine/core/Class.h"
#include "engine/ui/Label.h"
#include "features/older/chests/ChestDisplay.h"
#include "features/older/dailyevents/DailyEventPrototype.h"
#include "features/older/dailyevents/DailyEventsManager.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"

namespace game {

void EventLoseDialog::SetData(const ::RewardList& rewards) {
  int64_t gold = 0, experience = 0;
  // Whatever isn't PlayerExp goes to the gold: rewards of 50 and 30 gold and 20 PlayerExp give 80
  // and 20.
  for (const RewardData& reward : RewardManager::GetRewardData(rewards))
    (reward.RewardType == ERewardType::PlayerExp ? experience : gold) += reward.Count;
  ShowLoss(gold, experience, StageManager::FindBattle()->PickupGoldReward);
}

bool EventLoseDialog::DoShow() {
  const BattleInstance* battle = StageManager::FindBattle();
  if (!battle || battle->Id.Type != DailyEventType) return false;
  const DailyEventPrototype& event = *PlayerData::Get().Record<DailyEventsManager>().CurrentEvent;
  Chest->Init(*event.eventRewardChest);
  return AbstractDialog::DoShow();
}

REGISTER(EventLoseDialog)

}  // namespace game
