#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"

namespace game {

struct FormationData;
struct TrainingSlotPrototype;

ENUM(TrainingState, Available, Training, Complete);

// A bench where a squad trains. It comes back with cards of everybody who was there.
struct TrainSlotData {
  const TrainingSlotPrototype* Prototype;
  TrainingState State = TrainingState::Available;
  std::vector<std::string> TrainingUnits{};  // base units
  int64_t TrainEnd = 0;                      // by the server's clock
  bool SeenUnlock = false;

  bool IsLocked() const;
  bool CanUnlock() const;  // the player's level is high enough
  bool IsFree() const { return State == TrainingState::Available && !IsLocked(); }
};

// The benches: PlayerData::Get().Record<TrainTracking>(). They cost nothing, and the server doesn't know
// them.
class TrainTracking {
 public:
  TrainTracking();
  static TrainTracking FromJson(const engine::Json& saved);
  engine::Json ToJson() const;

  std::vector<TrainSlotData> Slots;  // in the order in which they open
  bool FirstSkip = true;             // once nobody has to wait

  // The base units of a squad, without those who train on another bench.
  std::vector<std::string> FindTrainable(const FormationData& squad, const TrainSlotData& slot) const;
  // In seconds: the more cards of them there are, the longer it takes.
  static int TrainTime(const TrainSlotData& slot, const std::vector<std::string>& units);

  void Unlock(TrainSlotData& slot);
  void StartTraining(TrainSlotData& slot, const FormationData& squad);
  void SkipTraining(TrainSlotData& slot);
  // Whoever is due has finished.
  void CheckTrainingTimers();
  // Gives the cards, once.
  void FinishTraining(TrainSlotData& slot);
  // Whether a squad has come back, a bench can be unlocked, or one is free: of that he is told once a day.
  bool HasNews();
  // He sees it all.
  void OnVisited();

 private:
  void Save() const;

  int64_t m_LastVisit = 0;  // by the server's clock
};

}  // namespace game
