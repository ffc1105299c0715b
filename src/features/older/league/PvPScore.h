#pragma once

#include "engine/core/Object.h"

namespace game {

class BattleInstance;
class UnitInstance;
struct GameStartedEvent;
struct UnitDestroyedEvent;

// The points of a battle in the older league: for each enemy who falls, and the more, the less time it took
// and the better the player's tower stands.
class PvPScore final : public engine::Object {
 public:
  PvPScore();

  // With the bonus of this moment.
  int Total() const;

  static float TimeBonus();  // of this moment
  // That count: not those that the player has picked up, but some for each revival.
  static float SecondsOf(const BattleInstance& battle);
  // After so many seconds; the tower's health is from 0 to 1.
  static float CalcTimeBonus(float duration, float towerHealth);
  static int CalcFinalScore(int killScoreNoBonus, float duration, float towerHealth);
  // What a fallen unit counts, by whoever struck last.
  static int CalcUnitKillScoreNoBonus(const UnitInstance& unit);

 private:
  void OnGameStarted(const GameStartedEvent& event);
  void OnUnitDestroyed(const UnitDestroyedEvent& event);

  int m_KillScoreNoBonus = 0;
};

}  // namespace game
