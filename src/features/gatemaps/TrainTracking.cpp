/*
 * Runs the slots in which units train for cards. A slot goes from Available to Training in
 * StartTraining, to Complete when CheckTrainingTimers finds its time over or the one skip is used,
 * and back to Available in FinishTraining, which pays the cards. Nothing completes by itself: the
 * timers have to be checked for a slot to move on. Calls that come in the wrong state do nothing.
 */
#include "features/gatemaps/TrainTracking.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "features/gatemaps/TrainingSlotPrototype.h"
#include "features/older/quests/QuestEvents.h"
#include "foundation/EventManager.h"
#include "foundation/TimeUtils.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

// Rarer ones count for more.
float WeightedCardCount(const std::vector<std::string>& units) {
  const GameConfig& config = GameConfig::Get();
  float count = 0;
  for (const std::string& unit : units) {
    auto card = PlayerData::Get().Record<UnitInventory>().FindUnit(unit);
    // Units without a card add nothing; if none has one, the sum is 0 and TrainTime falls back on
    // its minimum.
    if (!card) continue;
    const UnitQualityLevels quality = card->Prototype()->QualityLevel;
    const float weight = quality == UnitQualityLevels::Epic   ? config.UnitQualityScalarEpic
                         : quality == UnitQualityLevels::Rare ? config.UnitQualityScalarRare
                                                              : config.UnitQualityScalarCommon;
    count += weight * static_cast<float>(card->CumulativeCardCount());
  }
  return count;
}

}  // namespace

bool TrainSlotData::IsLocked() const {
  // Reaching the level isn't enough: the slot stays locked until SeenUnlock is set. One with
  // LevelUnlock 0 is never locked.
  return !SeenUnlock && Prototype->LevelUnlock > 0;
}

bool TrainSlotData::CanUnlock() const {
  return PlayerData::Get().PlayerLevel() >= Prototype->LevelUnlock;
}

TrainTracking::TrainTracking() {
  // Each slot keeps a pointer to its table row, so the rows must stay in place as long as the
  // slots.
  for (const TrainingSlotPrototype& row : TrainingSlots) Slots.push_back({&row});
}

std::vector<std::string> TrainTracking::FindTrainable(const FormationData& squad,
                                                      const TrainSlotData& slot) const {
  std::vector<std::string> units;
  for (const auto& member : squad.AllMembers()) {
    const std::string unit = member->UnitProto->BaseUnitId();
    // The slot itself doesn't count, and neither do slots that are Complete: their units can be
    // sent out again before the cards are collected.
    const bool isBusy = std::ranges::any_of(Slots, [&](const TrainSlotData& other) {
      return &other != &slot && other.State == TrainingState::Training &&
             std::ranges::count(other.TrainingUnits, unit) > 0;
    });
    if (!isBusy) units.push_back(unit);
  }
  return units;
}

int TrainTracking::TrainTime(const TrainSlotData& slot, const std::vector<std::string>& units) {
  constexpr float fewestCards = 40;
  constexpr int step = 30, shortest = 60;
  auto timeFor = [&](float cards) {
    const float seconds =
        std::pow(cards, GameConfig::Get().Training.TimeTotalCardPowerK) * slot.Prototype->TimeCardK;
    // Rounded to the nearest half minute: 100 seconds give 3.33 steps, so 3, or 90 seconds.
    return engine::RoundToInt(seconds / step) * step;
  };
  // A weak squad trains as long as one with 40 weighted cards, and nobody for less than a minute:
  // 40 seconds would round to 30 and be raised to 60.
  return std::max({timeFor(WeightedCardCount(units)), timeFor(fewestCards), shortest});
}

void TrainTracking::StartTraining(TrainSlotData& slot, const FormationData& squad) {
  std::vector<std::string> units = FindTrainable(squad, slot);
  if (units.empty() || slot.State != TrainingState::Available) return;
  slot.TrainingUnits = std::move(units);
  slot.State = TrainingState::Training;
  // 64 bits wide, so that the product is too; an int would overflow after some 24 days.
  constexpr int64_t millisecond = 1000;
  slot.TrainEnd = TimeUtils::GetServerTimeMS() + TrainTime(slot, slot.TrainingUnits) * millisecond;
  EventManager::QueueEvent(TrainingSlotUpdatedEvent{});
}

void TrainTracking::SkipTraining(TrainSlotData& slot) {
  // The state is tested first, so that a slot that isn't training doesn't use up the only skip.
  if (slot.State != TrainingState::Training || !std::exchange(FirstSkip, false)) return;
  slot.State = TrainingState::Complete;
}

void TrainTracking::CheckTrainingTimers() {
  for (TrainSlotData& slot : Slots)
    if (slot.State == TrainingState::Training && TimeUtils::GetLeftTimeFromServer(slot.TrainEnd) <= 0)
      slot.State = TrainingState::Complete;
}

void TrainTracking::FinishTraining(TrainSlotData& slot) {
  if (slot.State != TrainingState::Complete) return;
  // Set before the cards are paid, so a second call returns above and pays nothing.
  slot.State = TrainingState::Available;
  for (const std::string& unit : slot.TrainingUnits)
    PlayerData::Get().Record<UnitInventory>().AddCards(Units.Find(unit), slot.Prototype->CardCount);
}

}  // namespace game
