#pragma once

#include "data/Table.h"
#include "engine/io/Row.h"

namespace game {

ENUM(EGiftPurchaseType, RECHARE_ONLY = 1, BOTH_RECHARGE_AND_DIAMOND, DIAMOND_ONLY);

struct PushGiftPrototype : engine::Row {
  int Id = Read("id");
  std::vector<int> Conditions = Read("conditions");
  int GiftPackageId = Read("GiftPackageId");
  int RechargeId = Read("rechargeId");
  int Duration = Read("duration");
  int CD = Read("triggerCD");
  // 3 marks gifts that only pop up by id.
  int Trigger = Read("Trigger", 1);
  int CDType = Read("CDType");
  int CDType2 = Read("CDType2");
  int Priority = Read("Priority");
  int WorthContent = Read("worthContent");  // worth in tenths of a percent
  int IconOrAnim = Read("iconOrAnim");      // 1 = show a sprite, 2 = show a unit model
  std::string MatPath = Read("matPath");
  EGiftPurchaseType GiftPurchaseType = Read("buyType", EGiftPurchaseType());
  int DiamondCost = Read("diamondCost");
  bool IsPresent() const { return GiftPurchaseType == EGiftPurchaseType::DIAMOND_ONLY && DiamondCost == 0; }
  int Limit = Read("limits");  // purchase limit; below 1 = unlimited
  std::vector<int> Rewards = Read("rewards");
};

extern Table<PushGiftPrototype> PushGiftDatas;

}  // namespace game
