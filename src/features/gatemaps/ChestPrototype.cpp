/*
 * Parses the unit filters of chests and picks chests out of the Chests table by where they are
 * offered.
 */
#include "features/gatemaps/ChestPrototype.h"

#include "engine/core/Text.h"

namespace game {

std::vector<StringUtils::KeyValues> ChestPrototype::FiltersOf(const std::vector<std::string>& texts) {
  std::vector<StringUtils::KeyValues> filters;
  for (const std::string& text : texts) filters.push_back(StringUtils::ParseKeyValues(engine::Trim(text)));
  // No texts still give one filter without conditions, so callers can count on at least one entry:
  // {} gives one empty filter, two texts give two.
  if (filters.empty()) filters.emplace_back();
  return filters;
}

std::vector<const ChestPrototype*> GetStoreChests() {
  return Chests.FindAll([](const ChestPrototype& chest) { return chest.Location == ChestLocation::store; });
}

std::vector<const ChestPrototype*> GetPvPChests(std::string_view templateName) {
  return Chests.FindAll([&](const ChestPrototype& chest) {
    return chest.Location == ChestLocation::pvp && chest.Template == templateName;
  });
}

}  // namespace game
