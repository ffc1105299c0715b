#pragma once

#include <vector>

#include "battle/sim/BattleId.h"
#include "buy.names.h"
#include "net/Command.h"
#include "recharge.names.h"

namespace game {

struct PushGiftPrototype;

extern const Command<GiftInfoRequest> GiftInfoCommand;
extern const Command<BuyGiftRequest, BuyGiftResponse> DiamondBuyGiftCommand;

// What a parcel may come for.
struct PushGiftTrigger {
  enum Kind { BattleEnd = 1, UpgradeStar };
  Kind Type;
  BattleId Battle;
  int BaseUnitId = 0, Star = 0;
};

// Parcels come by themselves when the player has done something, wait for a time, and need a rest before they
// come again: the longer, the more often nobody has taken them. When they came last is kept on the device.
class PushGiftPackage {
 public:
  // Of those that fit, the one with the highest priority comes.
  static void TriggerPushGift(const PushGiftTrigger& trigger);
  static void PopGift(int id);

  // Those that wait for the player.
  static std::vector<const PushGiftPrototype*> ShowingPushGiftList();
  // Until then it waits, by the server's clock.
  static int64_t GetEnd(const PushGiftPrototype& gift);
};

}  // namespace game
