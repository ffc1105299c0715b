/*
 * Draws a random unit, weighted by the filters and by what the player owns. PickUnit starts from
 * the units that pass IsPossible and narrows them key by key, so each filter sees only what the
 * ones before it left. Every value that fits multiplies the weight of its candidate, and
 * GetPickUnitWeight supplies the other factor just before the draw. The player's inventory is
 * consulted along the way, so the same filters can give different candidates once cards change.
 */
#include "features/oldmaps/UnitCardUtils.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "foundation/RandomUtil.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

namespace {

using Texts = std::vector<std::string>;

struct Candidate {
  const UnitPrototype* Unit;
  float Weight = 1;
};

// A value of a filter: "!body^weight".
struct FilterValue {
  // "!Common^2" becomes an inverted "Common" with the weight 2, and "3-5^1-4" the body "3-5" with
  // the weights 1 and 4. Body is a view into the given text, which has to outlive this value.
  explicit FilterValue(std::string_view text) : Body(text) {
    if (Body.size() > 1 && Body[0] == '!') {
      IsInverted = true;
      Body.remove_prefix(1);
    }
    size_t caret = Body.find('^');
    // A caret with nothing before or after it is no weight and stays part of the body.
    if (caret == Body.npos || caret == 0 || caret + 1 == Body.size()) return;
    for (const std::string& weight : engine::Split(Body.substr(caret + 1), "-"))
      Weights.push_back(engine::ParseNumber<float>(weight, 0));
    Body = Body.substr(0, caret);
  }

  // "2-4" gives 2 and 4, while "3" gives a single bound that serves as both ends. "*" has no
  // number in it, which is why FitNumber tests for it before it looks at the bounds.
  std::vector<int> Range() const {
    std::vector<int> bounds;
    for (const std::string& bound : engine::Split(Body, "-"))
      bounds.push_back(engine::ParseNumber<int>(bound, 0));
    return bounds;
  }

  bool IsInverted = false;
  std::string_view Body;
  std::vector<float> Weights{};
};

std::shared_ptr<UnitInventoryItem> FindCard(const UnitPrototype& unit) {
  return PlayerData::Get().Record<UnitInventory>().FindUnit(unit.BaseUnitId());
}

int RarityOfPlayer(const UnitPrototype& unit) {
  auto card = FindCard(unit);
  // 0 stands for a unit that the player doesn't have or whose card is locked.
  return card && !card->CardLocked ? card->Rarity() : 0;
}

int StarUnlockOf(const UnitPrototype& unit) {
  const UnitPrototype* base = unit.BaseUnitPrototype();
  return (base ? base : &unit)->StarUnlock;
}

// How many stars the player lacks for the unit.
int StarDelta(const UnitPrototype& unit) {
  auto card = FindCard(unit);
  // Once the player holds cards of the unit or its stars are unlocked, nothing is lacking,
  // whatever the star count says.
  if (card && (card->CardCount > 0 || !card->StarLocked)) return 0;
  return std::max(0, StarUnlockOf(unit) - PlayerData::Get().Record<UnitInventory>().PotentialStarCount());
}

// --- Filters: each answers the weight of the unit, or none when it does not fit ---

std::optional<float> FitName(const FilterValue& value, std::string_view name) {
  bool fits = value.Body == "*" || engine::ToLower(value.Body) == engine::ToLower(name);
  // Inversion swaps the two outcomes: "!orc" fits everybody but orcs, and "!*" fits nobody.
  if (fits == value.IsInverted) return {};
  return value.Weights.empty() ? 1 : value.Weights[0];
}

std::optional<float> FitNumber(const FilterValue& value, int number, int lowest, int highest) {
  bool fits =
      value.Body == "*" || (std::min(lowest, highest) <= number && number <= std::max(lowest, highest));
  if (fits == value.IsInverted) return {};
  if (value.Weights.empty()) return 1;
  // "*" has no bounds to measure between, so its first weight holds for every number.
  if (value.Weights.size() < 2 || value.Body == "*") return value.Weights[0];
  // From the first weight at the first bound to the second one at the other.
  float place =
      lowest == highest ? 1 : static_cast<float>(number - lowest) / static_cast<float>(highest - lowest);
  // With "1-5^1-3" the number 2 lies a quarter of the way and weighs 1.5. The clamp matters for
  // inverted values, which fit numbers outside the bounds. Equal bounds take the second weight,
  // which also avoids a division by zero.
  return std::lerp(value.Weights[0], value.Weights[1], std::clamp(place, 0.f, 1.f));
}

std::optional<float> FitRarity(const FilterValue& value, const UnitPrototype& unit) {
  std::vector<int> range = value.Range();
  return FitNumber(value, RarityOfPlayer(unit), range.front(), range.back());
}

// "0,2,5" are the bands 0, 1 to 2, and 3 to 5.
std::optional<float> FitStarDelta(const Texts& values, size_t index, const UnitPrototype& unit) {
  FilterValue value(values[index]);
  std::vector<int> range = value.Range();
  int lowest = range.front();
  // A single number starts one above the end of the value before it; a value with two bounds keeps
  // its own. The list is the one FilterByKey has split, so in "+2,5" the 5 has no value before it
  // and starts at 0.
  if (range.size() < 2) lowest = index == 0 ? 0 : FilterValue(values[index - 1]).Range().back() + 1;
  return FitNumber(value, StarDelta(unit), lowest, range.back());
}

std::optional<float> Fit(const std::string& key, const Texts& values, size_t index,
                         const UnitPrototype& unit) {
  FilterValue value(values[index]);
  if (key == "id") return FitName(value, unit.BaseUnitId());
  if (key == "type") return FitName(value, engine::NameOf(unit.UnitType));
  if (key == "role") return FitName(value, engine::NameOf(unit.UnitRole));
  if (key == "race") return FitName(value, engine::NameOf(unit.Race));
  if (key == "quality") return FitName(value, engine::NameOf(unit.QualityLevel));
  if (key == "rarity") return FitRarity(value, unit);
  if (key == "stardelta") return FitStarDelta(values, index, unit);
  return 1;  // other features read their own keys from the same text
}

std::vector<Candidate> Filter(const std::vector<Candidate>& candidates, const std::string& key,
                              const Texts& values) {
  std::vector<Candidate> fitting;
  for (Candidate candidate : candidates) {
    bool fits = false;
    for (size_t i = 0; i < values.size(); ++i) {
      auto weight = Fit(key, values, i, *candidate.Unit);
      // Weights of several fitting values multiply: under "orc^2,*^3" an orc weighs 6 and an elf
      // 3.
      if (weight) candidate.Weight *= *weight;
      fits |= weight.has_value();
    }
    if (fits) fitting.push_back(candidate);
  }
  return fitting;
}

// Values with a "+" go before the others, as long as a unit fits them.
std::vector<Candidate> FilterByKey(const std::vector<Candidate>& candidates, const std::string& key,
                                   const Texts& values) {
  Texts preferred, plain;
  for (const std::string& value : values)
    if (value.size() > 1 && value[0] == '+')
      preferred.push_back(value.substr(1));
    else if (!value.empty())
      plain.push_back(value);
  // Without preferred values this finds nobody, and the plain ones decide.
  std::vector<Candidate> best = Filter(candidates, key, preferred);
  if (!best.empty()) return best;
  // "+Epic" alone is a mere wish: if no epic unit is left, the candidates pass unchanged.
  return plain.empty() ? candidates : Filter(candidates, key, plain);
}

// --- Drawing ---

bool IsPossible(const UnitPrototype& unit, const std::vector<const UnitPrototype*>& excludes) {
  const Texts& races = GameConfig::Get().Races.EnabledRaces;
  // Units have rows for several rarities, and just the one at the player's own rarity may be
  // drawn, or the row of rarity 1 if the player has none. Excludes are compared by base unit, so
  // any row of a unit rules it out.
  return unit.RandomBuyWeight != 0 && std::ranges::count(races, engine::NameOf(unit.Race)) > 0 &&
         std::ranges::count(excludes, unit.BaseUnitId(), &UnitPrototype::BaseUnitId) == 0 &&
         unit.Rarity == std::max(RarityOfPlayer(unit), 1);
}

}  // namespace

float UnitCardUtils::GetPickUnitWeight(const UnitPrototype& unit) {
  const GameConfig& config = GameConfig::Get();
  auto at = [](const std::vector<float>& factors, int place) {
    // An empty list leaves the weight unchanged, and a place past the end takes the last factor.
    return factors.empty() ? 1 : factors[std::clamp<size_t>(place, 0, factors.size() - 1)];
  };
  // A row of rarity 1 also stands for units that the player lacks; those take the factor at place
  // 0.
  int rarity = unit.Rarity == 1 ? RarityOfPlayer(unit) : unit.Rarity;
  auto card = FindCard(unit);
  // Without a card the place between the two factors is drawn anew at each call, so the weight of
  // such a unit varies.
  float place = card ? card->BuyRandomWeightK : static_cast<float>(RandomUtil::NextDouble());
  return std::lerp(at(config.UnitRarityBuyWeightsFactorsMin, rarity),
                   at(config.UnitRarityBuyWeightsFactorsMax, rarity), place) *
         at(config.UnitStarUnlockBuyWeightsFactors, StarUnlockOf(unit)) * unit.RandomBuyWeight;
}

const UnitPrototype* UnitCardUtils::PickUnit(const StringUtils::KeyValues& filters,
                                             const std::vector<const UnitPrototype*>& excludes) {
  std::vector<Candidate> candidates;
  for (const UnitPrototype& unit : Units)
    if (IsPossible(unit, excludes)) candidates.push_back({&unit});
  bool hasStarDelta = false;
  for (const auto& [name, values] : filters) {
    std::string key = engine::ToLower(name);
    candidates = FilterByKey(candidates, key, values);
    hasStarDelta |= key == "stardelta";
  }
  // Unless the filters say otherwise, units for which the player still lacks stars are left out.
  if (!hasStarDelta) candidates = FilterByKey(candidates, "stardelta", {"0"});

  // The weights lie in the order of the candidates, since the draw pairs them by place.
  std::vector<float> weights;
  for (const Candidate& candidate : candidates)
    weights.push_back(GetPickUnitWeight(*candidate.Unit) * candidate.Weight);
  return RandomUtil::RandomValue(candidates, weights).Unit;
}

}  // namespace game
