/*
 * Pairs buff names with factors from two parallel lists and keeps the pairs whose name is a known
 * BuffType.
 */
#include "battle/sim/BuffTablePrototype.h"

#include "foundation/LoggerHelper.h"

namespace game {

BuffTablePrototype::BuffTablePrototype() {
  std::vector<std::string> types = Read("buffType");
  std::vector<float> factors = Read("factor");
  // Surplus entries of the longer list are dropped without a warning.
  for (size_t i = 0; i < std::min(types.size(), factors.size()); ++i) {
    if (auto type = engine::FindEnum<BuffType>(types[i]))
      Buffs.push_back({.BuffType = *type, .Value = factors[i]});
    else
      LoggerHelper::Warning("buff table " + Id + ": there is no buff " + types[i]);
  }
}

}  // namespace game
