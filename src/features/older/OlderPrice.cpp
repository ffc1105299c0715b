/*
 * Turns prices of older tables into today's Price, either from a currency and amount or from a
 * rising cost row, which goes through the first overload.
 */
#include "features/older/OlderPrice.h"

#include "data/EscalatingCost.h"
#include "model/PlayerDataKey.h"

namespace game {

Price OlderPrice(ResourceType currency, int amount) {
  switch (currency) {
    case ResourceType::gold:
      return {PlayerDataKey::Gold, amount};
    case ResourceType::gem:
      return {PlayerDataKey::Diamond, amount};
    case ResourceType::energy:
      return {PlayerDataKey::Physical, amount};
    // Currencies without a counterpart, such as cards, give a default Price.
    default:
      return {};
  }
}

Price OlderPrice(const std::string& costId, int purchases) {
  const EscalatingCost* cost = Costs.Find(costId);
  return cost ? OlderPrice(cost->Currency, cost->Eval(purchases)) : Price();
}

}  // namespace game
