/*
 * Turns the row of a round into texts for display, each with a number by which two rounds can be
 * compared. Gold, diamonds and the hours for a find come first and in this order, and the chances
 * of the kinds of find follow. The crew's bonuses are not in these figures.
 */
#include "features/toll/TollRate.h"

#include <cmath>

#include "engine/core/Format.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "features/toll/TollYield.h"

namespace game {

std::vector<TollRate> TollRate::Of(const OfflineRewardPrototype& round) {
  constexpr float hour = 3600;
  // A cycle of zero seconds counts as one, so that nothing is divided by zero.
  const auto cycle = [](int seconds) { return static_cast<float>(std::max(seconds, 1)); };
  const auto gold = static_cast<float>(TollYield::CountOf(round.Reward1));
  const auto diamonds = static_cast<float>(TollYield::CountOf(round.Reward3));
  // 50 gold every 60 seconds make 3,000 an hour.
  const float goldRate = std::floor(hour / cycle(round.Reward1CycleTime) * gold);
  // By the cycle, not by the hour: that is how its text counts.
  const float diamondRate = std::floor(cycle(round.Reward3CycleTime) / hour * diamonds);
  // 5,400 seconds give 1.5 hours. Its worth is negated below, since a shorter wait is better.
  const float hoursForFind = cycle(round.Reward2CycleTime) / hour;
  std::vector<TollRate> rates{
      {"icon-gold", "Offline/Ship/RewardTip1", engine::ToText(goldRate, "n0"), goldRate},
      {"icon-gems", "Offline/Ship/RewardTip2", engine::ToText(diamondRate, "n0"), diamondRate},
      {"icon-time", "Offline/Ship/RewardTip3", engine::ToText(hoursForFind, "0.##"), -hoursForFind}};

  struct Find {
    const char *Icon, *Term;
  };
  constexpr Find finds[] = {{"item-purse", "Offline/Ship/RewardTip4"},
                            {"item-purse-heavy", "Offline/Ship/RewardTip5"},
                            {"item-crate", "Offline/Ship/RewardTip6"},
                            {"item-bucket-gems", "Offline/Ship/RewardTip7"}};
  // Probabilities beyond the four kinds known here are ignored.
  const size_t count = std::min(std::size(finds), round.Reward2Probability.size());
  for (size_t i = 0; i < count; ++i) {
    // The table counts in tenths of a percent: 125 becomes 12.5 and is shown as 12.5%.
    const float percent = static_cast<float>(round.Reward2Probability[i]) / 10;
    // The first kind always has a worth of 0, so a greater chance of it doesn't show as a gain.
    const bool isSmall = i == 0;
    rates.push_back(
        {finds[i].Icon, finds[i].Term, engine::ToText(percent / 100, "0.#%"), isSmall ? 0 : percent});
  }
  return rates;
}

}  // namespace game
