#pragma once

#include "platform/PlatformGP.h"

namespace game {

// For machines without a store. A purchase takes the same steps as in one, but nothing is charged: where a
// store has its window, the player says what should happen (StandInStoreDialog).
class PlatformStandIn final : public PlatformGP {
 public:
  std::string PlatformName() const override { return "StandIn"; }
  PlatformChannelType ChannelType() const override { return PlatformChannelType::Test; }

  void Pay(int rechargeId, const std::string& orderKey, PayCallback done) override;
  std::string GetPrice(int rechargeId) const override;
  std::string GetCurrencyCode(int rechargeId) const override;
};

}  // namespace game
