#pragma once

#include <map>

#include "platform/PlatformManager.h"

namespace game {

// The store of most phones. A purchase there takes these steps:
//   the game server makes an order, and so does the publisher;
//   the player pays the store, which delivers the order with a receipt;
//   the publisher confirms the receipt, upon which the game server gives the goods;
//   the order is consumed.
// Until then the store delivers it again at each start. So whatever ends the game in between, the player gets
// what he has paid for, and gets it once.
class PlatformGP final : public PlatformBase {
 public:
  std::string PlatformName() const override { return "GooglePlay"; }
  PlatformChannelType ChannelType() const override { return PlatformChannelType::GooglePlay; }

  void Pay(int rechargeId, const std::string& orderKey, PayCallback done) override;
  void ProvideContentWithOrder(const engine::StoreBilling::Delivery& delivery) override;
  std::string GetPrice(int rechargeId) const override;
  std::string GetCurrencyCode(int rechargeId) const override;

 private:
  // They keep the platform while the publisher thinks.
  static engine::Routine Order(engine::Pin<PlatformGP> platform, int rechargeId, std::string orderKey,
                               PayCallback done);
  static engine::Routine Confirm(engine::Pin<PlatformGP> platform, engine::StoreBilling::Delivery delivery);
  void PayOrder(int rechargeId, const std::string& orderNo, PayCallback done);

  std::map<std::string, PayCallback> m_PayCallback;  // by the publisher's number of the order
};

}  // namespace game
