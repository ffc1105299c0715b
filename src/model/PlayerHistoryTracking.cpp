/*
 * Counts what the player does on this device and writes it to JSON and back. Play time is added in
 * pieces, from the moment in m_CountedUntil to now, whenever the total is asked for or recording
 * stops. Battles and ad videos share one rule for streaks, but battles also keep a short list of
 * their last results.
 */
#include "model/PlayerHistoryTracking.h"

#include "data/ResourceType.h"
#include "engine/core/Clock.h"
#include "model/KeptOnDevice.h"

namespace game {

namespace {

const KeptRecord<PlayerHistoryTracking> kept("History");

constexpr size_t maxNumBattleHistory = 10;

// One more in the same direction, or the first in the other.
int NextInStreak(int streak, bool isGood) {
  // A streak of 2 becomes 3 with a success and min(2, 0) - 1 = -1 with a failure. From -3 a
  // success leads to max(-3, 0) + 1 = 1.
  if (isGood) return std::max(streak, 0) + 1;
  return std::min(streak, 0) - 1;
}

}  // namespace

PlayerHistoryTracking::PlayerHistoryTracking() : m_CountedUntil(engine::Clock::RealTime()) {
  // The largest int, so that any real rank or division is lower and counts as better.
  constexpr int noneYet = std::numeric_limits<int>::max();
  SetTrackedInfo(TrackedInfoKey::BestLbRank, noneYet);
  SetTrackedInfo(TrackedInfoKey::BestLeagueDivision, noneYet);
}

void PlayerHistoryTracking::StartRecodingPlayTime() {
  // Moves the mark without counting, so the time since the last count is left out.
  m_CountedUntil = engine::Clock::RealTime();
}

void PlayerHistoryTracking::StopRecordingPlayTime() {
  // Called for its effect: it adds the seconds up to now, and the total is not needed.
  GetTotalPlayTime();
}

int PlayerHistoryTracking::GetTotalPlayTime() {
  int seconds = static_cast<int>(engine::Clock::RealTime() - m_CountedUntil);
  // Moves on by the whole seconds counted and not to the present. After 10.7 seconds 10 are
  // counted, and the other 0.7 go into the next call.
  m_CountedUntil += seconds;
  return ModifyTrackedInfo(TrackedInfoKey::TotalPlayTime, seconds);
}

void PlayerHistoryTracking::UpdateStreak(int& streak, Results& history, bool isWon) {
  streak = NextInStreak(streak, isWon);
  history.push_back(isWon);
  // One result comes in and at most one goes out, so the list holds no more than ten.
  if (history.size() > maxNumBattleHistory) history.pop_front();
}

void PlayerHistoryTracking::UpdateAdStreak(TrackedInfoKey key, bool success) {
  SetTrackedInfo(key, NextInStreak(GetTrackedInfo(key), success));
}

TrackedInfoKey PlayerHistoryTracking::GetLifetimeSpendingKey(ResourceType type) {
  switch (type) {
    case ResourceType::gold:
      return TrackedInfoKey::GoldSpend;
    case ResourceType::gem:
      return TrackedInfoKey::GemSpend;
    case ResourceType::energy:
      return TrackedInfoKey::EnergySpend;
    default:
      return TrackedInfoKey::Error;
  }
}

TrackedInfoKey PlayerHistoryTracking::GetLifetimeMerchantSpendingKey(ResourceType type) {
  switch (type) {
    case ResourceType::gold:
      return TrackedInfoKey::MerchantGoldSpend;
    case ResourceType::gem:
      return TrackedInfoKey::MerchantGemSpend;
    case ResourceType::energy:
      return TrackedInfoKey::MerchantEnergySpend;
    default:
      return TrackedInfoKey::Error;
  }
}

engine::Json PlayerHistoryTracking::ToJson() const {
  auto list = [](const Results& results) {
    return engine::Json(std::vector<bool>(results.begin(), results.end()));
  };
  return engine::Json::NewObject({{"trackedInfo", CountsToJson()},
                                  {"pveHistory", list(m_PvEHistory)},
                                  {"pvpHistory", list(m_PvPHistory)}});
}

PlayerHistoryTracking PlayerHistoryTracking::FromJson(const engine::Json& json) {
  PlayerHistoryTracking history;
  // The battle lists are read only if the counts could be read, and stay empty otherwise.
  if (!history.ReadCounts(json["trackedInfo"])) return history;
  for (const engine::Json& isWon : json["pveHistory"]) history.m_PvEHistory.push_back(isWon.AsBool());
  for (const engine::Json& isWon : json["pvpHistory"]) history.m_PvPHistory.push_back(isWon.AsBool());
  return history;
}

}  // namespace game
