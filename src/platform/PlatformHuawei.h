#pragma once

#include "platform/PlatformGP.h"

namespace game {

// The store of some phones that have no other. Its purchases take the same steps, at another service of the
// publisher. No build is sold there yet: the configuration can't name it.
class PlatformHuawei final : public PlatformGP {
 public:
  std::string PlatformName() const override { return "Huawei"; }
  PlatformChannelType ChannelType() const override { return PlatformChannelType::Huawei; }

  // The publisher's, where the store tells none.
  std::string GetPrice(int rechargeId) const override;
  std::string GetCurrencyCode(int rechargeId) const override;

 protected:
  engine::Pin<WWWAnswer> AskForOrder(int rechargeId, const std::string& orderKey) const override;
  std::string ReadOrderNumber(const WWWAnswer& answer) const override;
  engine::Pin<WWWAnswer> AskForConfirmation(const engine::StoreBilling::Delivery& delivery) const override;
  std::string ProductId(int rechargeId) const override;
  bool IsPlayerKeptWaiting() const override { return true; }
};

}  // namespace game
