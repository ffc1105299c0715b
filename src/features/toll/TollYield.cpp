/*
 * Works out what a round brings in a span of time, with the bonuses of the crew. CrewBonus adds up
 * the heroes first, and the TollYield constructor then applies the sums to the gold, the diamonds
 * and the time that finds take.
 */
#include "features/toll/TollYield.h"

#include <cmath>

#include "battle/sim/UnitPrototype.h"
#include "features/toll/OfflineHeroPrototype.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "model/HeroData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"

namespace game {

void CrewBonus::Add(const HeroData& hero) {
  // A hero without a row for his unit and star adds nothing.
  const OfflineHeroPrototype* row = FindOfflineHeroPrototype(hero.UnitProto->IntBaseUnitId, hero.Star);
  if (!row) return;
  // The table holds thousandths: 50 becomes 0.05. Finds stays in thousandths.
  constexpr float whole = 1000;
  Gold += static_cast<float>(row->GoldUpModulus) / whole;
  Diamonds += static_cast<float>(row->DiamondUpModulus) / whole;
  Time += static_cast<float>(row->Reward2TimeReduce) / whole;
  Finds += row->Reward2WeightUpModulus;
}

int64_t TollYield::CountOf(const std::vector<int>& reward) {
  const std::vector<RewardData> shown = RewardManager::GetRewardDatas(reward);
  // Only the first reward of the list counts.
  return shown.empty() ? 0 : shown.front().Count;
}

static int64_t Collect(int cycles, const std::vector<int>& reward, float bonus) {
  auto amount = static_cast<float>(cycles * TollYield::CountOf(reward));
  // 3 cycles of 5 with a bonus of 0.1 make 16.5, of which 16 are given.
  if (bonus != 0) amount *= 1 + bonus;
  return static_cast<int64_t>(std::floor(amount));
}

static int CyclesIn(int seconds, int cycle, float lessTime = 0) {
  if (lessTime == 0) return seconds / std::max(cycle, 1);
  // A cycle of 7,200 seconds with 0.25 less time lasts 5,400.
  const float shorter = (1 - lessTime) * static_cast<float>(cycle);
  return static_cast<int>(std::floor(static_cast<float>(seconds) / std::max(shorter, 1.f)));
}

TollYield::TollYield(const OfflineRewardPrototype& round, int seconds, const CrewBonus& crew,
                     int secondsPaid) {
  // Counts up to now minus what was counted up to the last payment, so a cycle begun earlier isn't
  // lost. With a cycle of 600, 900 seconds paid and 400 new ones, 2 less 1 gives one cycle, while
  // 400 alone would give none.
  auto sinceThen = [&](auto countIn) { return countIn(secondsPaid + seconds) - countIn(secondsPaid); };
  Gold = sinceThen(
      [&](int time) { return Collect(CyclesIn(time, round.Reward1CycleTime), round.Reward1, crew.Gold); });
  Diamonds = sinceThen([&](int time) {
    return Collect(CyclesIn(time, round.Reward3CycleTime), round.Reward3, crew.Diamonds);
  });
  Finds = sinceThen([&](int time) { return CyclesIn(time, round.Reward2CycleTime, crew.Time); });
}

}  // namespace game
