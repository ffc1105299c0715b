#pragma once

#include <string>
#include <vector>

namespace game {

struct OfflineRewardPrototype;

// One thing that a round of the toll brings: a term and its parameter.
struct TollRate {
  const char* Icon;
  std::string Term, Value;
  float Worth;  // a round with more is better in this

  // Gold, diamonds and finds by the hour, then how often a find is how good.
  static std::vector<TollRate> Of(const OfflineRewardPrototype& round);
};

}  // namespace game
