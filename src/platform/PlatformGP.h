#pragma once

#include <map>

#include "platform/PlatformManager.h"

namespace game {

class WWWAnswer;

// The store of most phones. A purchase there takes these steps:
//   the game server makes an order, and so does the publisher;
//   the player pays the store, which delivers the order with a receipt;
//   the publisher confirms the receipt, upon which the game server gives the goods;
//   the order is consumed.
// Until then the store delivers it again at each start. So whatever ends the game in between, the player gets
// what he has paid for, and gets it once.
class PlatformGP : public PlatformBase {
 public:
  std::string PlatformName() const override { return "GooglePlay"; }
  PlatformChannelType ChannelType() const override { return PlatformChannelType::GooglePlay; }

  void Pay(int rechargeId, const std::string& orderKey, PayCallback done) override;
  void ProvideContentWithOrder(const engine::StoreBilling::Delivery& delivery) override;
  std::string GetPrice(int rechargeId) const override;
  std::string GetCurrencyCode(int rechargeId) const override;

 protected:
  // --- How the publisher is spoken to; each store has a service of its own ---
  virtual engine::Pin<WWWAnswer> AskForOrder(int rechargeId, const std::string& orderKey) const;
  // Throws when there is no order.
  virtual std::string ReadOrderNumber(const WWWAnswer& answer) const;
  virtual engine::Pin<WWWAnswer> AskForConfirmation(const engine::StoreBilling::Delivery& delivery) const;
  static std::string PayAddress(const std::string& path);
  // With the player and his server.
  static std::string OrderAddress(const std::string& path);
  static constexpr float AnswerSeconds = 10;

  // As the store knows it.
  virtual std::string ProductId(int rechargeId) const { return std::to_string(rechargeId); }
  // Whether the game's own loading screen lies below the store's window.
  virtual bool IsPlayerKeptWaiting() const { return false; }

 private:
  // They keep the platform while the publisher thinks.
  static engine::Routine Order(engine::Pin<PlatformGP> platform, int rechargeId, std::string orderKey,
                               PayCallback done);
  static engine::Routine Confirm(engine::Pin<PlatformGP> platform, engine::StoreBilling::Delivery delivery);

  std::map<std::string, PayCallback> m_PayCallback;  // by the publisher's number of the order
};

}  // namespace game
