#include "features/older/OlderPrice.h"

#include "data/EscalatingCost.h"
#include "model/PlayerDataKey.h"

namespace game {

Price OlderPrice(ResourceType currency, int amount) {
  auto price = [=](PlayerDataKey key) {
    return Price(ERewardType::ResourceType, static_cast<int>(key), amount);
  };
  switch (currency) {
    case ResourceType::gold:
      return price(PlayerDataKey::Gold);
    case ResourceType::gem:
      return price(PlayerDataKey::Diamond);
    case ResourceType::energy:
      return price(PlayerDataKey::Physical);
    default:
      return {};
  }
}

Price OlderPrice(const std::string& costId, int purchases) {
  const EscalatingCost* cost = Costs.Find(costId);
  return cost ? OlderPrice(cost->Currency, cost->Eval(purchases)) : Price();
}

}  // namespace game
