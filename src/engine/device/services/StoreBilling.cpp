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
  Payments.Deliver(std::move(done),
                   {Nobody, [this, orderKey](const Payment& payment) {
                      if (payment.ErrorCode != 0) return;
                      Deliveries.Deliver({Nobody, [this, orderKey](const Delivery& delivery) {
                                            bool isScripted = !delivery.OrderKey.empty();
                                            Delivered(isScripted ? delivery
                                                                 : Delivery{orderKey, "store-" + orderKey,
                                                                            "signature", "receipt"});
                                          }});
                    }});
}

void FakeStoreBilling::Consume(const std::string& orderId) {
  Record("Consume", {orderId});
}

}  // namespace engine
