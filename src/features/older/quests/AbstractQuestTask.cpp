/*
 * Keeps a quest's progress and turns it into JSON and back. The kinds of quests report what they
 * count through IncrementProgress, which tells the rest of the game when the goal is reached.
 * FromJson finds the row, has Make build the right kind and then lets LoadProgress fill it.
 */
#include "features/older/quests/AbstractQuestTask.h"

#include "features/older/onboarding/OBStepConditionMetEvent.h"
#include "features/older/quests/QuestTaskPrototype.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "foundation/EventManager.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"

namespace game {

using engine::Json;

int AbstractQuestTask::Quantity() const {
  // With a base of 5 and an increment of 2, a row claimed 3 times before asks for 11.
  return Prototype.BaseQuantity + TimesClaimed * Prototype.IncrementQuantity;
}

void AbstractQuestTask::IncrementProgress(int times) {
  if (!Active() || times <= 0) return;
  Progress += times;
  // Only the call that reaches the goal gets past this line, so completion is told once.
  if (Active()) return;
  EventManager::QueueEvent(OBStepConditionMetEvent{OBConditionType::HasQuestTaskRewardToClaim});
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::QuestCompleted);
}

void AbstractQuestTask::ResetProgress() {
  // A finished quest keeps its progress, so its reward can still be claimed.
  if (Active()) Progress = 0;
}

Json AbstractQuestTask::ToJson() const {
  Json json = Json::NewObject({{"prototypeId", Prototype.Id}, {"StartAtLevel", StartAtLevel}});
  if (Progress != 0) json.Set("p", Progress);
  if (Claimed) json.Set("cl", 1);
  if (TimesClaimed != 0) json.Set("times", TimesClaimed);
  if (IsRefreshPending) json.Set("refresh", true);
  Json rewards = Json::NewList();
  for (const auto& reward : Rewards) rewards.Add(reward->ToJson());
  json.Set("rew", rewards);
  return json;
}

AbstractQuestTask::Kept AbstractQuestTask::FromJson(const Json& saved) {
  const QuestTaskPrototype* row = QuestTasks.Find(saved.Text("prototypeId"));
  // Make throws on an unknown class, so it is checked here first.
  if (!row || !IsKind(row->TaskClass)) return nullptr;
  Kept quest = Make(*row, saved.Int("times"));
  quest->LoadProgress(saved);
  return quest;
}

void AbstractQuestTask::LoadProgress(const Json& saved) {
  StartAtLevel = saved.Int("StartAtLevel", 1);
  Progress = saved.Int("p");
  Claimed = saved.Int("cl") == 1;
  IsRefreshPending = saved.Bool("refresh");
  for (const Json& entry : saved["rew"])
    if (auto reward = RewardPoolInfo::FromJson(entry)) Rewards.push_back(reward);
}

}  // namespace game
