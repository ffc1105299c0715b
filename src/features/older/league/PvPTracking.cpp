/*
 * Keeps the player's standing in the older league: the opponent in store, the difficulty meter and
 * the week's points, saved and restored as JSON. An opponent stays until SkipPvpBattle or Reset
 * clears him, and GeneratePvPOpponent draws another only when there is none. Points carry the end
 * of their week, so they lapse by comparison, without a timer.
 */
#include "features/older/league/PvPTracking.h"

#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "features/older/OlderPrice.h"
#include "features/older/league/PvPBattlePrototype.h"
#include "foundation/RandomUtil.h"
#include "foundation/TimeUtils.h"
#include "model/KeptOnDevice.h"

namespace game {

using engine::Json;

static const KeptRecord<PvPTracking> kept("League");

PvPTracking::PvPTracking() : m_SmartDifficulty(GameConfig::Get().PvpSmartDifficultyMeterStart) {}

void PvPTracking::GeneratePvPOpponent() {
  if (SavedBattle) return;
  const auto battles = PvPBattles.FindAll(
      [](const PvPBattlePrototype& battle) { return battle.EnemyArmyPrototype != nullptr; });
  if (!battles.empty()) SavedBattle = battles[RandomUtil::Next(static_cast<int>(battles.size()))];
}

Price PvPTracking::SkipCost() const {
  return OlderPrice(GameConfig::Get().PvPSkipCostId, SkipCostIndex);
}

// The price is asked before the index rises, as SkipCost depends on it.
bool PvPTracking::SkipPvpBattle() {
  if (SkipCost().WhyNotPay().Tell()) return false;
  ++SkipCostIndex;
  SavedBattle = nullptr;
  return true;
}

void PvPTracking::Reset() {
  SavedBattle = nullptr;
  SkipCostIndex = 0;
}

// A loss ends the streak. The meter moves by the delta at index 0 for a loss or 1 for a win, plus
// noise. It starts from SmartDifficulty(), so a fixed difficulty is also the base of what is
// stored.
void PvPTracking::UpdateWinStreak(bool isWon) {
  constexpr int longest = 5;
  const GameConfig& config = GameConfig::Get();
  if (isWon) LastWinTime = engine::DateTime::UtcNow();
  WinStreak = isWon ? std::min(WinStreak + 1, longest) : 0;
  const std::vector<float>& noise = config.PvpSmartDifficultyMeterRandom;
  m_SmartDifficulty = std::clamp(SmartDifficulty() + config.PvpSmartDifficultyMeterDelta.at(isWon) +
                                     RandomUtil::Range(noise.at(0), noise.at(1)),
                                 0.f, 1.f);
}

// A setting outside 0 to 1, such as -1, leaves the meter in charge.
float PvPTracking::SmartDifficulty() const {
  const float fixed = GameConfig::Get().PvpOverrideDifficulty;
  return fixed >= 0 && fixed <= 1 ? fixed : m_SmartDifficulty;
}

// Counts the days until next Monday, from 1 to 7: a Wednesday (3) gives (1 - 3 + 6) % 7 + 1 = 5, a
// Monday 7.
int64_t PvPTracking::EndOfWeek() {
  constexpr int monday = 1, week = 7;
  const int today = TimeUtils::GetServerDateTime().DayOfWeek();
  return TimeUtils::GetServerTimeStamp((monday - today + week - 1) % week + 1, true);
}

int PvPTracking::PointsOfWeek() const {
  return m_WeekOfPoints == EndOfWeek() ? m_Points : 0;
}

void PvPTracking::AddPoints(int points) {
  // Summed before the new stamp is set; otherwise points of a past week would count again.
  m_Points = PointsOfWeek() + points;
  m_WeekOfPoints = EndOfWeek();
}

Json PvPTracking::ToJson() const {
  Json json = Json::NewObject({{"ws", WinStreak},
                               {"sd", m_SmartDifficulty},
                               {"lwt", std::to_string(LastWinTime.Ticks())},
                               {"sci", SkipCostIndex},
                               {"points", m_Points},
                               {"week", m_WeekOfPoints}});
  if (SavedBattle) json.Set("battleId", SavedBattle->Id);
  return json;
}

PvPTracking PvPTracking::FromJson(const Json& saved) {
  PvPTracking tracking;
  tracking.WinStreak = saved.Int("ws");
  tracking.m_SmartDifficulty = saved.Float("sd");
  const auto lastWin = engine::ParseNumber<int64_t>(saved.Text("lwt"), 0);
  if (lastWin > 0) tracking.LastWinTime = engine::DateTime(lastWin, engine::DateKind::Utc);
  tracking.SkipCostIndex = saved.Int("sci");
  tracking.m_Points = saved.Int("points");
  tracking.m_WeekOfPoints = saved.Long("week");
  tracking.SavedBattle = PvPBattles.Find(saved.Text("battleId"));
  return tracking;
}

}  // namespace game
