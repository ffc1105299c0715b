/*
 * Draws a kind of pickup by weight and works out two factors for its odds, one from the battle's
 * difficulty and one from the time since the kind was last reset. The second reads the battle's
 * clock, so the timers must be reset in the battle that asks for it.
 */
#include "battle/sim/driver/PickupOdds.h"

#include "data/GameConfig.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/scene/Battle.h"

namespace game {

// The settings don't name the latest kinds.
static float ValueFor(const std::vector<float>& values, PickupType type, float otherwise) {
  const auto index = static_cast<size_t>(type);
  return index < values.size() ? values[index] : otherwise;
}

int PickupOdds::PickPickupType(bool isPvP) {
  const GameConfig& config = GameConfig::Get();
  const std::vector<float>& weights = isPvP ? config.PickupTypeWeightsPvP : config.PickupTypeWeightsPvE;
  int picked = -1;
  float sum = 0;
  for (size_t type = 0; type < weights.size(); ++type) {
    if (weights[type] <= 0) continue;
    sum += weights[type];
    // One pass is enough: each weight takes the pick over with its share of the sum so far. With
    // weights 1 and 3, the second replaces the first in 3 of 4 draws.
    if (weights[type] / sum >= engine::Random::Shared().NextFloat()) picked = static_cast<int>(type);
  }
  return picked;
}

float PickupOdds::CalcDifficultyScalar(PickupType type, float difficulty) {
  if (type == PickupType::Gold || type == PickupType::Unit) return 1;
  const GameConfig& config = GameConfig::Get();
  return glm::mix(ValueFor(config.PickupTypeOddsEasy, type, 1), ValueFor(config.PickupTypeOddsHard, type, 1),
                  difficulty);
}

void PickupOdds::ResetTimers() {
  m_StartTimes.fill(engine::Battle::Time());
}

void PickupOdds::ResetTimer(PickupType type) {
  m_StartTimes[static_cast<size_t>(type)] = engine::Battle::Time();
}

float PickupOdds::ElapsedTimeForType(PickupType type) const {
  return static_cast<float>(engine::Battle::Time() - m_StartTimes[static_cast<size_t>(type)]);
}

float PickupOdds::CalcTimeScalar(PickupType type) const {
  const GameConfig& config = GameConfig::Get();
  const float ready = ElapsedTimeForType(type) - ValueFor(config.PickupTypeMinTimeGap, type, 0);
  const float restore = ValueFor(config.PickupTypeTimeRestore, type, 0);
  // With a gap of 10 and a restore time of 20 seconds, 15 seconds give (15 - 10) / 20 = 0.25, and
  // 30 give 1. Without a restore time the factor stays 0.
  return ready > 0 && restore > 0 ? engine::Clamp(ready / restore, 0, 1) : 0;
}

}  // namespace game
