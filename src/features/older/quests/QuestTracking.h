#pragma once

#include <map>

#include "features/older/quests/AbstractQuestTask.h"
#include "model/Price.h"

namespace game {

struct QuestSlotPrototype;

// The player's quests, one in each slot: PlayerData::Get().Record<QuestTracking>().
class QuestTracking {
 public:
  QuestTracking();

  // None in a slot for which there is no quest.
  std::vector<AbstractQuestTask::Kept> DailyTasks;

  // On each new day: other quests, but for those that the player has begun.
  void OnPeriodicRefresh();
  int64_t LastRefresh = 0;  // by the server's clock
  bool HasUnseen = false;   // since then
  bool HasUnclaimed() const;
  // Gives what the quest promises.
  void Claim(int slot);

  // The price of another quest in the slot: it rises until the next refresh.
  Price GetSkippingCost(int slot) const;
  // Takes nothing for it.
  void Skip(int slot);
  // The price of another quest after a claimed one, where a setting allows it.
  Price RevealCost() const;
  void Reveal(int slot);

  // More slots, each dearer than the one before, as long as the table has some.
  int PaidExtraSlots = 0;
  bool CanBuySlot() const;
  Price BuySlotCost() const;
  void BuySlot();

  engine::Json ToJson() const;
  static QuestTracking FromJson(const engine::Json& saved);

 private:
  using Numbers = std::map<std::string, int>;

  // As many as are free or paid for.
  void AddSlots();
  // The old one stays when there is no other.
  void ReplaceTask(int slot);
  const QuestTaskPrototype* GenerateRandomQuest(const QuestSlotPrototype& slot) const;
  bool IsTaskAvailable(const QuestTaskPrototype& row, const QuestSlotPrototype& slot) const;
  void PrepareRewards(AbstractQuestTask& quest) const;
  void AdvanceTaskChainIndex(const QuestTaskPrototype& left);
  // False when no quest for such a slot has to wait.
  bool ReduceCooldowns(const QuestSlotPrototype& slot);
  bool ReduceCooldown(const std::string& id);

  Numbers m_TaskCompletionCounts;  // by quest
  Numbers m_ChainLastIndex;        // by chain: which of its quests comes next
  Numbers m_QuestCooldown;         // by quest: how many refreshes it has to wait
  std::vector<int> m_SkippingCostCurrentIndex;
};

}  // namespace game
