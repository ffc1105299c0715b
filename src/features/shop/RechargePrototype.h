/*
 * Describes the products sold for real money, one table row each; Rewards tells the shop what a
 * product contains, and DefaultRMBPrice is what the recharge total adds up.
 */
#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

struct RechargePrototype : engine::Row {
  int Id = Read("id");
  int ChargeType = Read("ChargeType");
  int DefaultRMBPrice = Read("DefaultRMBPrice");
  float DefaultDollarPrice = Read("DefaultDollarPrice");
  int RewardDiamond = Read("RewardDiamond");
  std::vector<int> Rewards = Read("Rewards");
  int ExtraDiamond = Read("ExtraDiamond");
  std::string GoogleItemId = Read("GoogleItemId");
};

extern Table<RechargePrototype> RechargeDatas;

}  // namespace game
