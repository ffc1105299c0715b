#pragma once

#include "engine/core/Object.h"

namespace game {

class UnitInstance;
struct UnitDestroyedEvent;

// The points of a battle in the older league: for each enemy who falls, and the more, the less time it took
// and the better the player's tower stands.
class PvPScore final : public engine::Object {
 public:
  PvPScore();

  // With the bonus of this moment.
  int Total() const;

  // After so many seconds; the tower's health is from 0 to 1.
  static float CalcTimeBonus(float duration, float towerHealth);
  static int CalcFinalScore(int killScoreNoBonus, float duration, float towerHealth);
  // What a fallen unit counts, by whoever struck last.
  static int CalcUnitKillScoreNoBonus(const UnitInstance& unit);

 private:
  void OnUnitDestroyed(const UnitDestroyedEvent& event);

  int m_KillScoreNoBonus = 0;
};

}  // namespace game
