#pragma once

#include <memory>

#include "engine/core/DateTime.h"
#include "engine/io/Json.h"
#include "model/Price.h"

namespace game {

class PvPScore;
struct PvPBattlePrototype;

// How the player does in the older league: PlayerData::Get().Record<PvPTracking>().
class PvPTracking {
 public:
  PvPTracking();

  // --- The opponent whom he has found, until they meet or he looks for another one ---
  const PvPBattlePrototype* SavedBattle = nullptr;
  // One of those that the table has, unless there is one already. It may have none.
  void GeneratePvPOpponent();
  int SkipCostIndex = 0;  // how often he has looked for another one
  Price SkipCost() const;
  // Takes nothing for it. False when he couldn't pay; then he is told.
  bool SkipPvpBattle();
  void Reset();

  // --- How strong the next one is ---
  int WinStreak = 0;  // up to 5
  engine::DateTime LastWinTime;
  void UpdateWinStreak(bool isWon);
  // From 0 to 1.
  float SmartDifficulty() const;

  std::shared_ptr<PvPScore> Score;  // of the last battle

  // --- How much he has won; it begins anew each Monday ---
  int PointsOfWeek() const;
  void AddPoints(int points);
  static int64_t EndOfWeek();  // by the server's clock

  engine::Json ToJson() const;
  static PvPTracking FromJson(const engine::Json& saved);

 private:
  float m_SmartDifficulty;
  int m_Points = 0;
  int64_t m_WeekOfPoints = 0;  // its end
};

}  // namespace game
