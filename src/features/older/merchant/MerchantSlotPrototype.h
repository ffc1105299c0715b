/*
 * Describes a free shelf of the merchant: the rarities it draws from, both bounds included, and
 * its place among the goods.
 */
#pragma once

#include "data/Table.h"
#include "features/older/merchant/MerchantItemPrototype.h"

namespace game {

struct MerchantSlotPrototype : engine::Row {
  std::string Id = Read("id");
  int MinRarity = Read("minRarity");
  int MaxRarity = Read("maxRarity");
  int Priority = Read("priority");
  std::vector<CostRewardType> WhitelistRewardTypes = Read("whitelistRewardType");
};

extern Table<MerchantSlotPrototype, std::string> MerchantSlots;

}  // namespace game
