#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "engine/io/Json.h"

namespace game {

class RewardPoolInfo;
struct QuestTaskPrototype;

// A quest in one of the slots. Each kind listens to what it counts; QuestTaskKinds.cpp has all of them.
class AbstractQuestTask : public engine::Object {
 public:
  // It counts as long as somebody keeps it.
  using Kept = std::shared_ptr<AbstractQuestTask>;
  static Kept Make(const QuestTaskPrototype& row, int timesClaimed);
  static bool IsKind(const std::string& taskClass);

  const QuestTaskPrototype& Prototype;
  int TimesClaimed = 0;  // of its row, before
  int StartAtLevel = 1;  // of the player
  int Progress = 0;
  bool Claimed = false;
  bool IsRefreshPending = false;  // another one follows as soon as it is claimed
  std::vector<std::shared_ptr<RewardPoolInfo>> Rewards;

  int Quantity() const;  // more each time
  bool Claimable() const { return !Claimed && Progress >= Quantity(); }
  bool Active() const { return Progress < Quantity(); }

  virtual engine::Json ToJson() const;
  // None when the table doesn't have it any more.
  static Kept FromJson(const engine::Json& saved);

  explicit AbstractQuestTask(const QuestTaskPrototype& row) : Prototype(row) {}
  virtual void SetupListeners() = 0;

 protected:
  // Nothing once it is finished.
  void IncrementProgress(int times = 1);
  void ResetProgress();
  virtual void LoadProgress(const engine::Json& saved);
};

}  // namespace game
