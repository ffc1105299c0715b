/*
 * Defines a row of the merchant's goods: who may be offered it, how often it sells, what it costs
 * and what it brings.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"
#include "foundation/StringUtils.h"

namespace game {

ENUM(CostRewardType, gold, gem, energy, xp, vp, unit);

struct MerchantItemPrototype : engine::Row {
  std::string Id = Read("id");
  std::string Description = Read("description");
  std::string PreviewTemplate = Read("prefab");
  std::string GroupId = Read("groupId");  // of two items in one group only one is on sale
  float Weight = Read("randomWeight");
  int Rarity = Read("rarity");
  // Without these two columns the item suits levels from -1 to 1000.
  int LevelMin = Read("levelMin", -1);
  int LevelMax = Read("levelMax", 1000);
  // How many times it can be bought before it counts as sold.
  int Inventory = Read("inventory");
  std::string EscalatingCost = Read("escalatingCost");
  int Cost = Read("cost");  // if it has no escalating one
  CostRewardType CostType = Read("costType", CostRewardType::gold);
  StringUtils::KeyValues CostArgs = StringUtils::ParseKeyValues(Read("costArgs", ""));
  int Reward = Read("reward");
  CostRewardType RewardType = Read("rewardType");
  StringUtils::KeyValues RewardArgs = StringUtils::ParseKeyValues(Read("rewardArgs", ""));
};

extern Table<MerchantItemPrototype, std::string> MerchantItems;

}  // namespace game
