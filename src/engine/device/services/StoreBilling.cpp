#include "engine/device/services/StoreBilling.h"

#include "engine/core/Static.h"

namespace engine {

static Static<FakeStoreBilling> fake;

FakeStoreBilling& FakeStoreBilling::Get() {
  return *fake;
}
StoreBilling& StoreBilling::Get() {
  return *fake;
}

void FakeStoreBilling::Start(const std::string& publicKey, const std::string& products) {
  Record("Start", {publicKey, products});
  for (const auto& [id, delivery] : Unconsumed)
    MainThreadQueue::Add({Nobody, [this, delivery = delivery] { Delivered(delivery); }});
}

int FakeStoreBilling::Availability() {
  return Availabilities.Take();
}

std::string FakeStoreBilling::Price(const std::string&) {
  return Prices.Take();
}

std::string FakeStoreBilling::CurrencyCode(const std::string&) {
  return Currencies.Take();
}

void FakeStoreBilling::Pay(const std::string& productId, const std::string& orderKey,
                           Callback<void(const Payment&)> done) {
  Record("Pay", {productId, orderKey});
  Payments.Deliver(std::move(done), {Nobody, [this, orderKey](const Payment& payment) {
                                       if (payment.ErrorCode == 0) Deliver(orderKey);
                                     }});
}

void FakeStoreBilling::Deliver(const std::string& orderKey) {
  Delivery paid{orderKey, "store-" + orderKey, "signature", "receipt"};
  Unconsumed[paid.OrderId] = paid;
  Deliveries.Deliver({Nobody, [this, paid](const Delivery& scripted) {
                        Delivered(scripted.OrderKey.empty() ? paid : scripted);
                      }});
}

void FakeStoreBilling::Consume(const std::string& orderId) {
  Record("Consume", {orderId});
  Unconsumed.erase(orderId);
}

}  // namespace engine
