/*
 * Fills the player's quest slots, pays out finished quests and saves the state. A refresh, a skip,
 * a reveal, a bought slot and a claim with a pending refresh all lead to ReplaceTask, which moves
 * the old quest's chain on, draws a row by weight among those that IsTaskAvailable lets through,
 * and prepares its rewards. The maps of completions, chain positions and waiting times decide what
 * can be drawn, so they have to be up to date before a draw. Prices are only named here: callers
 * ask for them before they call Skip, Reveal or BuySlot.
 */
#include "features/older/quests/QuestTracking.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/PickByWeight.h"
#include "data/ResourceType.h"
#include "data/RewardPoolPrototype.h"
#include "features/older/OlderPrice.h"
#include "features/older/quests/QuestSlotPrototype.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "foundation/TimeUtils.h"
#include "model/KeptOnDevice.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/UnitInventory.h"

namespace game {

using engine::Json;

static const KeptRecord<QuestTracking> kept("Quests");

static int ValueOr(const std::map<std::string, int>& numbers, const std::string& key, int absent) {
  auto found = numbers.find(key);
  return found == numbers.end() ? absent : found->second;
}

// One index for each row of QuestSlots, not just for the open slots, so a bought slot already has
// its own, at 0. The table has to be loaded before a tracking is made.
QuestTracking::QuestTracking() : m_SkippingCostCurrentIndex(QuestSlots.Size()) {
  AddSlots();
}

void QuestTracking::AddSlots() {
  // With 3 free and 2 paid slots but 4 rows in the table there are 4. New slots start empty, and a
  // smaller number drops the last ones with their quests.
  DailyTasks.resize(std::min(GameConfig::Get().PlayerQuests.FreeSlots + PaidExtraSlots, QuestSlots.Size()));
}

void QuestTracking::OnPeriodicRefresh() {
  // LastRefresh stays as it is here, so the refresh is still due once quests are enabled.
  if (!GameConfig::Get().PlayerQuests.Enabled) return;
  LastRefresh = TimeUtils::GetServerTimeMS();
  HasUnseen = true;
  for (int slot = 0; slot < std::ssize(DailyTasks); ++slot) {
    AbstractQuestTask* quest = DailyTasks[slot].get();
    // Of a quest for 5 units, one with 0 done is replaced and one with 3 done stays. A finished
    // one that is not yet claimed stays too, but is marked, and Claim then replaces it.
    if (!quest || quest->Claimed || quest->Progress == 0)
      ReplaceTask(slot);
    else if (quest->Claimable())
      quest->IsRefreshPending = true;
  }
  std::ranges::fill(m_SkippingCostCurrentIndex, 0);
  // Runs after the draws, so these still see the old waiting times. It also counts for the quests
  // just drawn: one with a Cooldown of 3 has at most 2 left afterwards.
  for (const QuestTaskPrototype& row : QuestTasks) ReduceCooldown(row.Id);
}

bool QuestTracking::HasUnclaimed() const {
  return std::ranges::any_of(DailyTasks, [](const auto& quest) { return quest && quest->Claimable(); });
}

// --- Another quest ---

void QuestTracking::ReplaceTask(int slot) {
  const QuestSlotPrototype& place = QuestSlots.At(slot);
  // Kept so that a failed draw can put the chain back: the old quest then stays and must not count
  // as left.
  const Numbers chains = m_ChainLastIndex;
  // Before the draw, so that the next quest of the chain can come at once if the old one is no
  // longer active.
  if (DailyTasks[slot]) AdvanceTaskChainIndex(DailyTasks[slot]->Prototype);
  // When nothing fits, the waiting times for this slot's rarities go down by one a round. A lone
  // candidate that has to wait 2 is found after two rounds. The loop ends because a round with
  // nobody left to wait returns false.
  const QuestTaskPrototype* row = GenerateRandomQuest(place);
  while (!row && ReduceCooldowns(place)) row = GenerateRandomQuest(place);
  if (!row) {
    m_ChainLastIndex = chains;
    return;
  }
  auto quest = AbstractQuestTask::Make(*row, ValueOr(m_TaskCompletionCounts, row->Id, 0));
  // Has to be set before PrepareRewards, which reads it.
  quest->StartAtLevel = PlayerData::Get().PlayerLevel();
  // The old quest is still in its slot here, so its units count as offered as well.
  PrepareRewards(*quest);
  // Destroys the old quest: references to it end here.
  DailyTasks[slot] = std::move(quest);
  // The wait begins when the quest is drawn, not when it is claimed.
  m_QuestCooldown[row->Id] = row->Cooldown;
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::QuestUnlocked);
}

const QuestTaskPrototype* QuestTracking::GenerateRandomQuest(const QuestSlotPrototype& slot) const {
  auto rows = QuestTasks.FindAll([&](const QuestTaskPrototype& row) { return IsTaskAvailable(row, slot); });
  // Weights matter only among the rows that are allowed. The caller takes null to mean that there
  // is no quest.
  return PickByWeight(std::move(rows), &QuestTaskPrototype::RandomWeight);
}

bool QuestTracking::IsTaskAvailable(const QuestTaskPrototype& row, const QuestSlotPrototype& slot) const {
  const int level = PlayerData::Get().PlayerLevel();
  // A row whose class is no known kind of quest is passed over, so the table may hold some.
  if (!AbstractQuestTask::IsKind(row.TaskClass) || ValueOr(m_QuestCooldown, row.Id, 0) > 0) return false;
  if (level < row.LevelMin || row.LevelMax < level) return false;
  if (row.Rarity < slot.MinRarity || slot.MaxRarity < row.Rarity) return false;
  // One completion is enough to bar a quest that does not repeat; being skipped does not bar it.
  if (!row.Repeatable && m_TaskCompletionCounts.contains(row.Id)) return false;
  // A chain without an entry stands at 1, so it opens with its first quest.
  if (!row.ChainId.empty() && row.ChainIndex != ValueOr(m_ChainLastIndex, row.ChainId, 1)) return false;
  for (const auto& quest : DailyTasks) {
    if (!quest) continue;
    // This includes the slot about to be filled, so a quest never follows itself directly.
    if (quest->Prototype.Id == row.Id) return false;
    if (!row.ChainId.empty() && quest->Prototype.ChainId == row.ChainId && quest->Active()) return false;
  }
  // Each listed quest must have been claimed at least once; an empty list lets the row through.
  return std::ranges::all_of(row.GatedBy,
                             [this](const std::string& id) { return m_TaskCompletionCounts.contains(id); });
}

// Cards, as only the server gives anything else; of units that no other quest offers, if there are any.
void QuestTracking::PrepareRewards(AbstractQuestTask& quest) const {
  std::vector<const UnitPrototype*> offered;
  for (const auto& other : DailyTasks)
    if (other)
      for (const auto& reward : other->Rewards)
        if (const UnitPrototype* unit = reward->GetRewardUnit()) offered.push_back(unit);
  const int level = std::max(quest.StartAtLevel - 1, 0);
  for (const std::string& id : quest.Prototype.Rewards) {
    const RewardPoolPrototype* pool = RewardPools.Find(id);
    if (!pool) continue;
    auto reward = std::make_shared<RewardPoolInfo>(pool);
    // Holds the units of the quests in the slots, not those that this quest has just been given,
    // so two of its pools may yield the same unit.
    reward->UnitExcludes = offered;
    reward->PrepareReward(level);
    // A unit offered twice is better than no reward, so the pool is tried again without the
    // exclusions.
    if (!reward->Valid()) {
      reward->UnitExcludes.clear();
      reward->PrepareReward(level);
    }
    if (reward->GetRewardUnit()) quest.Rewards.push_back(std::move(reward));
  }
}

// After its last quest a chain begins again.
void QuestTracking::AdvanceTaskChainIndex(const QuestTaskPrototype& left) {
  if (left.ChainId.empty()) return;
  // In a chain of 3, leaving quest 2 stores 3 and leaving quest 3 stores 1.
  const int next = left.ChainIndex + 1;
  const bool exists = QuestTasks.FindFirst(
      [&](const QuestTaskPrototype& row) { return row.ChainId == left.ChainId && row.ChainIndex == next; });
  m_ChainLastIndex[left.ChainId] = exists ? next : 1;
}

bool QuestTracking::ReduceCooldowns(const QuestSlotPrototype& slot) {
  bool isAny = false;
  // The |= calls ReduceCooldown for every matching row; a short-circuiting || would stop at the
  // first that had to wait.
  for (const QuestTaskPrototype& row : QuestTasks)
    if (slot.MinRarity <= row.Rarity && row.Rarity <= slot.MaxRarity) isAny |= ReduceCooldown(row.Id);
  return isAny;
}

bool QuestTracking::ReduceCooldown(const std::string& id) {
  auto found = m_QuestCooldown.find(id);
  if (found == m_QuestCooldown.end()) return false;
  // Also clears the 0 that a row without a Cooldown leaves behind. The result is true even for the
  // last step, from 1 to gone, since that may have made a quest available.
  if (--found->second < 1) m_QuestCooldown.erase(found);
  return true;
}

// --- What the player does ---

void QuestTracking::Claim(int slot) {
  // The slot must hold a quest.
  AbstractQuestTask& quest = *DailyTasks[slot];
  if (!quest.Claimable()) return;
  quest.Claimed = true;
  // Counted before ReplaceTask, so that the draw already bars this quest if it does not repeat,
  // and admits those gated by it.
  ++m_TaskCompletionCounts[quest.Prototype.Id];
  auto& cards = PlayerData::Get().Record<UnitInventory>();
  for (const auto& reward : quest.Rewards)
    if (const UnitPrototype* unit = reward->GetRewardUnit()) cards.AddCards(unit, reward->RewardAmount);
  cards.Save();
  // Has to come last, as it may destroy the quest and its rewards.
  if (quest.IsRefreshPending) ReplaceTask(slot);
}

Price QuestTracking::GetSkippingCost(int slot) const {
  const std::string& cost = QuestSlots.At(slot).EscalatingCostId;
  const auto& settings = GameConfig::Get().PlayerQuests;
  // A slot without a cost id has a flat price from the settings. With one, the index picks the
  // price: 0 for the first skip after a refresh, 2 after two skips.
  if (cost.empty())
    return OlderPrice(engine::ParseEnum<ResourceType>(settings.SkipQuestCostType), settings.SkipQuestCost);
  return OlderPrice(cost, m_SkippingCostCurrentIndex[slot]);
}

void QuestTracking::Skip(int slot) {
  ReplaceTask(slot);
  ++m_SkippingCostCurrentIndex[slot];
}

Price QuestTracking::RevealCost() const {
  const std::string& currency = GameConfig::Get().PlayerQuests.SkipResetCostType;
  return OlderPrice(engine::ParseEnum<ResourceType>(currency), 1);
}

void QuestTracking::Reveal(int slot) {
  ReplaceTask(slot);
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(
      TrackedInfoKey::TotalQuestAccelerate);
}

bool QuestTracking::CanBuySlot() const {
  // Two limits hold at once: how many slots may be paid for, and how many the table describes.
  return PaidExtraSlots < GameConfig::Get().PlayerQuests.MaxPaidSlots &&
         std::ssize(DailyTasks) < QuestSlots.Size();
}

Price QuestTracking::BuySlotCost() const {
  return OlderPrice(GameConfig::Get().PlayerQuests.PurchaseSlotCostId, PaidExtraSlots);
}

void QuestTracking::BuySlot() {
  // Raised first because AddSlots reads it. CanBuySlot must have held, as the last slot is then
  // taken for the new one and filled.
  ++PaidExtraSlots;
  AddSlots();
  ReplaceTask(static_cast<int>(DailyTasks.size()) - 1);
}

// --- Saved ---

static Json ToJson(const std::map<std::string, int>& numbers) {
  Json json = Json::NewObject();
  for (const auto& [key, number] : numbers) json.Set(key, number);
  return json;
}

static std::map<std::string, int> ReadNumbers(const Json& json) {
  std::map<std::string, int> numbers;
  for (const auto& [key, number] : json.Members()) numbers[key] = number.AsInt();
  return numbers;
}

Json QuestTracking::ToJson() const {
  Json tasks = Json::NewList();
  // An empty slot is written as an empty object, so that the quests after it keep their places.
  for (const auto& quest : DailyTasks) tasks.Add(quest ? quest->ToJson() : Json::NewObject());
  return Json::NewObject({{"paidExtraSlots", PaidExtraSlots},
                          {"refreshed", LastRefresh},
                          {"hasUnseen", HasUnseen},
                          {"counts", game::ToJson(m_TaskCompletionCounts)},
                          {"chainLastIndex", game::ToJson(m_ChainLastIndex)},
                          {"questCd", game::ToJson(m_QuestCooldown)},
                          {"dailyTasks", tasks},
                          {"skipCostIdx", m_SkippingCostCurrentIndex}});
}

QuestTracking QuestTracking::FromJson(const Json& saved) {
  QuestTracking tracking;
  // The limit may be lower than when the game was saved: 5 paid slots under a limit of 3 become 3.
  // AddSlots must follow before the quests are read, since it makes the room for them.
  tracking.PaidExtraSlots =
      std::min(saved.Int("paidExtraSlots"), GameConfig::Get().PlayerQuests.MaxPaidSlots);
  tracking.AddSlots();
  tracking.LastRefresh = saved.Long("refreshed");
  tracking.HasUnseen = saved.Bool("hasUnseen", true);
  tracking.m_TaskCompletionCounts = ReadNumbers(saved["counts"]);
  tracking.m_ChainLastIndex = ReadNumbers(saved["chainLastIndex"]);
  tracking.m_QuestCooldown = ReadNumbers(saved["questCd"]);
  const Json tasks = saved["dailyTasks"];
  for (int i = 0; i < tasks.Size() && i < std::ssize(tracking.DailyTasks); ++i)
    tracking.DailyTasks[i] = AbstractQuestTask::FromJson(tasks.At(i));
  tracking.m_SkippingCostCurrentIndex = saved.Ints("skipCostIdx");
  // A list shorter than the table is filled up with zeros, a longer one is cut.
  tracking.m_SkippingCostCurrentIndex.resize(QuestSlots.Size());
  return tracking;
}

}  // namespace game
