/*
 * Puts squads on benches for a time that grows with their cards and pays out cards when they are
 * collected. A bench goes from Available to Training to Complete and back, and it becomes Complete
 * only when somebody looks: CheckTrainingTimers compares its end with the server's clock, so it
 * has to run before Complete is relied on. HasNews and the reminder for finished squads run it
 * themselves. What the player does on a bench is written to the device at once through Save, and
 * the login step reads it back.
 */
#include "features/oldmaps/TrainTracking.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "features/older/quests/QuestEvents.h"
#include "features/oldmaps/TrainingSlotPrototype.h"
#include "foundation/EventManager.h"
#include "foundation/TimeUtils.h"
#include "model/FormationData.h"
#include "model/HeroData.h"
#include "model/KeptOnDevice.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/PlayerHistoryTracking.h"
#include "model/PlayerNews.h"
#include "model/UnitInventory.h"
#include "platform/NotificationsManager.h"

namespace game {

namespace {

constexpr char KeptAs[] = "Training";

const LoginStep read(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.Record<TrainTracking>() = TrainTracking::FromJson(KeptOnDevice::Read(player, KeptAs));
});

const LocalReminder trained([] {
  const auto& settings = GameConfig::Get().Notifications;
  if (!settings.SendTrainingComplete) return;
  constexpr int millisecond = 1000;
  auto& tracking = PlayerData::Get().Record<TrainTracking>();
  // Benches that are already due turn Complete here and so get no reminder; the loop then plans
  // one for each squad that is still training.
  tracking.CheckTrainingTimers();
  for (const TrainSlotData& slot : tracking.Slots)
    if (slot.State == TrainingState::Training)
      NotificationsManager::ScheduleLocalNotification(
          static_cast<int>(TimeUtils::GetLeftTimeFromServer(slot.TrainEnd) / millisecond) +
              settings.TrainingDoneOffsetSeconds,
          settings.TrainDoneLocKeys);
});

// Of the first free bench: the more lie before it, the later.
const LocalReminder freeBench([] {
  const auto& settings = GameConfig::Get().Notifications;
  const std::vector<int>& delays = settings.OpenTrainingSlotDelaySeconds;
  // Without a delay there would be no last entry to fall back on, and the unsigned size less one
  // would wrap round.
  if (!settings.SendTrainingAvailable || delays.empty()) return;
  const auto& slots = PlayerData::Get().Record<TrainTracking>().Slots;
  const auto free = std::ranges::find_if(slots, &TrainSlotData::IsFree);
  if (free == slots.end()) return;
  const auto before = static_cast<size_t>(free - slots.begin());
  // With three delays, a free bench at place 1 takes the second delay, and one at place 4 takes
  // the last.
  NotificationsManager::ScheduleLocalNotification(delays[std::min(before, delays.size() - 1)],
                                                  settings.TrainOpenLocKeys);
});

// Rarer ones count for more.
float WeightedCardCount(const std::vector<std::string>& units) {
  const GameConfig& config = GameConfig::Get();
  float count = 0;
  for (const std::string& unit : units) {
    auto card = PlayerData::Get().Record<UnitInventory>().FindUnit(unit);
    // A unit that the inventory doesn't hold adds nothing to the count.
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
  // Reaching the level is not enough: a bench that asks for one stays locked until Unlock has set
  // SeenUnlock.
  return !SeenUnlock && Prototype->LevelUnlock > 0;
}

bool TrainSlotData::CanUnlock() const {
  return PlayerData::Get().PlayerLevel() >= Prototype->LevelUnlock;
}

TrainTracking::TrainTracking() {
  // The benches point into the table, so its rows have to stay where they are as long as this
  // record is used.
  for (const TrainingSlotPrototype& row : TrainingSlots) Slots.push_back({&row});
}

std::vector<std::string> TrainTracking::FindTrainable(const FormationData& squad,
                                                      const TrainSlotData& slot) const {
  std::vector<std::string> units;
  for (const auto& member : squad.AllMembers()) {
    const std::string unit = member->UnitProto->BaseUnitId();
    // The bench itself is left out by its address, so the caller must pass an element of Slots and
    // not a copy. A squad that is Complete but not yet collected doesn't keep its units from other
    // benches.
    const bool isBusy = std::ranges::any_of(Slots, [&](const TrainSlotData& other) {
      return &other != &slot && other.State == TrainingState::Training &&
             std::ranges::count(other.TrainingUnits, unit) > 0;
    });
    if (!isBusy) units.push_back(unit);
  }
  return units;
}

// Times are rounded to half minutes: 100 seconds are 3.3 steps and become 90. A result of 30 is
// raised to 60. A squad whose weighted count is below 40 takes at least as long as one with 40
// cards.
int TrainTracking::TrainTime(const TrainSlotData& slot, const std::vector<std::string>& units) {
  constexpr float fewestCards = 40;
  constexpr int step = 30, shortest = 60;
  auto timeFor = [&](float cards) {
    const float seconds =
        std::pow(cards, GameConfig::Get().Training.TimeTotalCardPowerK) * slot.Prototype->TimeCardK;
    return engine::RoundToInt(seconds / step) * step;
  };
  return std::max({timeFor(WeightedCardCount(units)), timeFor(fewestCards), shortest});
}

void TrainTracking::Unlock(TrainSlotData& slot) {
  if (!slot.CanUnlock()) return;
  slot.SeenUnlock = true;
  Save();
}

void TrainTracking::StartTraining(TrainSlotData& slot, const FormationData& squad) {
  std::vector<std::string> units = FindTrainable(squad, slot);
  // When everybody in the squad is busy elsewhere, the bench stays as it was and nothing is saved.
  if (units.empty() || slot.State != TrainingState::Available) return;
  slot.TrainingUnits = std::move(units);
  slot.State = TrainingState::Training;
  constexpr int64_t millisecond = 1000;
  // TrainTime answers seconds and the clock counts milliseconds: 90 seconds add 90000. The 64-bit
  // factor keeps the product from overflowing an int.
  slot.TrainEnd = TimeUtils::GetServerTimeMS() + TrainTime(slot, slot.TrainingUnits) * millisecond;
  EventManager::QueueEvent(TrainingSlotUpdatedEvent{});
  Save();
}

void TrainTracking::SkipTraining(TrainSlotData& slot) {
  // The state is tested first, so that a call for a bench where nobody trains doesn't use up the
  // one free skip.
  if (slot.State != TrainingState::Training || !std::exchange(FirstSkip, false)) return;
  slot.State = TrainingState::Complete;
  Save();
}

void TrainTracking::CheckTrainingTimers() {
  // Nothing is saved here. A bench stored as Training with an end in the past is simply found due
  // again at the next check.
  for (TrainSlotData& slot : Slots)
    if (slot.State == TrainingState::Training && !TimeUtils::IsAhead(slot.TrainEnd))
      slot.State = TrainingState::Complete;
}

void TrainTracking::FinishTraining(TrainSlotData& slot) {
  // Together with the change of state below, this keeps a second call from paying again.
  if (slot.State != TrainingState::Complete) return;
  slot.State = TrainingState::Available;
  auto& cards = PlayerData::Get().Record<UnitInventory>();
  // Every unit gets the full count: three units on a bench with a CardCount of 5 bring 15 cards.
  // The list stays filled until the next start replaces it, which does no harm as FindTrainable
  // looks at the state too.
  for (const std::string& unit : slot.TrainingUnits)
    cards.AddCards(Units.Find(unit), slot.Prototype->CardCount);
  PlayerData::Get().Record<PlayerHistoryTracking>().IncrementTrackedInfo(TrackedInfoKey::TrainingCount);
  Save();
  cards.Save();
}

bool TrainTracking::HasNews() {
  CheckTrainingTimers();
  if (std::ranges::count(Slots, TrainingState::Complete, &TrainSlotData::State) > 0) return true;
  // The last visit quiets only the news of a free bench. A finished squad or a bench that can be
  // unlocked is reported however recent the visit was.
  if (!TimeUtils::IsOneDay(m_LastVisit) && std::ranges::any_of(Slots, &TrainSlotData::IsFree)) return true;
  // Only the first locked bench is asked, as the benches lie in the order in which they open.
  const auto locked = std::ranges::find_if(Slots, &TrainSlotData::IsLocked);
  return locked != Slots.end() && locked->CanUnlock();
}

void TrainTracking::OnVisited() {
  m_LastVisit = TimeUtils::GetServerTimeMS();
  Save();
}

// --- Its saved form ---

TrainTracking TrainTracking::FromJson(const engine::Json& saved) {
  TrainTracking tracking;
  tracking.FirstSkip = saved.Bool("fs", true);
  tracking.m_LastVisit = saved.Long("visit");
  for (const engine::Json& entry : saved["slots"]) {
    // Benches are matched by id and not by place, so the table may be reordered. A saved bench
    // that is no longer in it is dropped, and a new one keeps its defaults.
    const auto slot = std::ranges::find(tracking.Slots, entry.Text("proto"),
                                        [](const TrainSlotData& data) { return data.Prototype->Id; });
    if (slot == tracking.Slots.end()) continue;
    slot->SeenUnlock = entry.Bool("s");
    slot->TrainingUnits = entry.Texts("un");
    std::erase_if(slot->TrainingUnits, [](const std::string& unit) { return !Units.Contains(unit); });
    // If none of the saved units exists any more, the bench stays Available with no end time
    // instead of training nobody.
    if (slot->TrainingUnits.empty()) continue;
    slot->State = engine::FindEnum<TrainingState>(entry.Text("state")).value_or(TrainingState::Available);
    // An end that can't be read becomes 0, so a bench in training is due at the next check.
    slot->TrainEnd = engine::ParseNumber<int64_t>(entry.Text("end"), 0);
  }
  return tracking;
}

// The keys and the text form of the end time have to match what FromJson reads.
engine::Json TrainTracking::ToJson() const {
  engine::Json slots = engine::Json::NewList();
  for (const TrainSlotData& slot : Slots)
    slots.Add(engine::Json::NewObject({{"proto", slot.Prototype->Id},
                                       {"state", engine::NameOf(slot.State)},
                                       {"un", slot.TrainingUnits},
                                       {"s", slot.SeenUnlock},
                                       {"end", std::to_string(slot.TrainEnd)}}));
  return engine::Json::NewObject({{"slots", slots}, {"fs", FirstSkip}, {"visit", m_LastVisit}});
}

void TrainTracking::Save() const {
  KeptOnDevice::Write(KeptAs, ToJson());
  PlayerNews::Tell();
}

}  // namespace game
