#pragma once

#include <map>

#include "engine/core/Event.h"
#include "engine/device/services/FakeService.h"

namespace engine {

// Real-money purchases at the device's store.
class StoreBilling {
 public:
  struct Payment {
    int ErrorCode = 0;         // 0 when it is paid
    bool IsCancelled = false;  // by the player
  };

  static StoreBilling& Get();

  // The products are the publisher's list, a JSON text.
  virtual void Start(const std::string& publicKey, const std::string& products) = 0;
  virtual int Availability() = 0;  // 0 when players can buy
  // The local price as a decimal number, and its currency, "USD".
  virtual std::string Price(const std::string& productId) = 0;
  virtual std::string CurrencyCode(const std::string& productId) = 0;
  virtual void Pay(const std::string& productId, const std::string& orderKey,
                   Callback<void(const Payment&)> done) = 0;
  // A paid order is delivered again and again until it is consumed.
  virtual void Consume(const std::string& orderId) = 0;

  struct Delivery {
    std::string OrderKey;   // as it was given to Pay
    std::string OrderId;    // the store's own, to be consumed
    std::string Signature;  // the store's, of the receipt
    std::string Receipt;
  };
  Event<const Delivery&> Delivered;

 protected:
  ~StoreBilling() = default;
};

class FakeStoreBilling final : public StoreBilling, public FakeService {
 public:
  static FakeStoreBilling& Get();

  Answers<int> Availabilities;
  Answers<std::string> Prices{"0.99"};
  Answers<std::string> Currencies{"USD"};
  Answers<Payment> Payments;
  Answers<Delivery> Deliveries;  // after a payment; unscripted, one that fits the order
  // What was paid and not consumed, by the store's number. A start delivers it again.
  std::map<std::string, Delivery> Unconsumed;

  void Start(const std::string& publicKey, const std::string& products) override;
  int Availability() override;
  std::string Price(const std::string& productId) override;
  std::string CurrencyCode(const std::string& productId) override;
  void Pay(const std::string& productId, const std::string& orderKey,
           Callback<void(const Payment&)> done) override;
  void Consume(const std::string& orderId) override;

 private:
  void Deliver(const std::string& orderKey);
};

}  // namespace engine
