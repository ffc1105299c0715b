/*
 * Plays a store that remembers paid orders until they are consumed. A payment that works puts its
 * order into Unconsumed, saves the list in the preferences and then delivers; Consume takes it out
 * and saves again. Start reads the saved orders back and delivers all that are left.
 */
#include "engine/device/services/StoreBilling.h"

#include "engine/core/Static.h"
#include "engine/io/Json.h"
#include "engine/io/Preferences.h"

namespace engine {

static Static<FakeStoreBilling> fake;

namespace {

// What was paid and not consumed is known in the next run too.
constexpr const char* Orders = "StandInStore_Orders";

StoreBilling::Delivery DeliveryOf(const std::string& orderKey) {
  // All follows from the order key: "a1" gets the number "store-a1" in every run. That is why
  // saving the keys alone is enough.
  return {orderKey, "store-" + orderKey, "signature", "receipt"};
}

void Save(const std::map<std::string, StoreBilling::Delivery>& unconsumed) {
  std::vector<std::string> paid;
  for (const auto& [id, delivery] : unconsumed) paid.push_back(delivery.OrderKey);
  Preferences::Set(Orders, Json::NewObject({{"paid", paid}}).Write());
  Preferences::Save();  // at once: the program may end at any moment
}

}  // namespace

FakeStoreBilling& FakeStoreBilling::Get() {
  return *fake;
}
StoreBilling& StoreBilling::Get() {
  return *fake;
}

void FakeStoreBilling::Start(const std::string& publicKey, const std::string& products) {
  Record("Start", {publicKey, products});
  // Orders that are already in the map stay as they are, so a second Start doesn't replace them.
  for (const std::string& orderKey : Json::ParseOrEmpty(Preferences::Text(Orders)).Texts("paid"))
    Unconsumed.try_emplace(DeliveryOf(orderKey).OrderId, DeliveryOf(orderKey));
  // Queued rather than raised here, since a listener may call Consume, which would erase from the
  // map during this loop. Each action has its own copy of the delivery.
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
  Delivery paid = DeliveryOf(orderKey);
  // Kept and saved before the delivery, so an order whose delivery doesn't come in this run is
  // delivered by the next Start.
  Unconsumed[paid.OrderId] = paid;
  Save(Unconsumed);
  Deliveries.Deliver({Nobody, [this, paid](const Delivery& scripted) {
                        // An empty order key marks an unscripted answer, for which the order just
                        // paid is delivered.
                        Delivered(scripted.OrderKey.empty() ? paid : scripted);
                      }});
}

void FakeStoreBilling::Consume(const std::string& orderId) {
  Record("Consume", {orderId});
  Unconsumed.erase(orderId);
  Save(Unconsumed);
}

}  // namespace engine
