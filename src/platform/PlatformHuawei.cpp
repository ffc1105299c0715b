/*
 * Adapts the purchase steps of PlatformGP to a store whose products have names of their own.
 * FindProduct turns a recharge number into the publisher's entry, which holds the name for the
 * store, and a price and currency to fall back on. The other overrides change the address and
 * fields of the requests and how the order number is read, while the sequence, the pauses and the
 * verdict stay with the base class.
 */
#include "platform/PlatformHuawei.h"

#include "net/WWWLoader.h"
#include "platform/PublisherReply.h"
#include "platform/TessilSDKClient.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"

namespace game {

using engine::Json;
using engine::StoreBilling;

namespace {

constexpr const char* StoreId = "iosskuid";

// As the publisher lists it: each product is a text of its own. None when it is not sold in this store.
Json FindProduct(int rechargeId) {
  // The loop runs to the end, so of several entries with the same number the last one counts. An
  // entry without StoreId is passed over even when its number fits.
  Json found;
  for (const Json& text : TessilSDKClient::Products()) {
    Json product = Json::ParseOrEmpty(text.AsText());
    if (product.Has(StoreId) && product.Int("id") == rechargeId) found = product;
  }
  return found;
}

// With "" from the store and "4.99" from the publisher this gives "4.99".
std::string FirstKnown(const std::string& ofStore, const std::string& ofPublisher) {
  return ofStore.empty() ? ofPublisher : ofStore;
}

}  // namespace

std::string PlatformHuawei::ProductId(int rechargeId) const {
  return FindProduct(rechargeId).Text(StoreId);
}

std::string PlatformHuawei::GetPrice(int rechargeId) const {
  Json product = FindProduct(rechargeId);
  return product ? FirstKnown(StoreBilling::Get().Price(product.Text(StoreId)), product.Text("price")) : "";
}

std::string PlatformHuawei::GetCurrencyCode(int rechargeId) const {
  Json product = FindProduct(rechargeId);
  // The empty code of a product that is not listed becomes "USD" in GetRechargeCurrencyCode.
  return product ? FirstKnown(StoreBilling::Get().CurrencyCode(product.Text(StoreId)),
                              product.Text("currencycode"))
                 : "";
}

// The publisher gets the recharge number itself, while the store gets the name that ProductId
// finds for it.
engine::Pin<WWWAnswer> PlatformHuawei::AskForOrder(int rechargeId, const std::string& orderKey) const {
  const AccountInstance& account = *AccountManager::CurrentAccount();
  return WWWLoader::FetchPost(OrderAddress("/createOrder"),
                              {{"appid", std::to_string(TessilSDKDefinition::Settings().AppId)},
                               {"channel", "AppStore"},
                               {"deviceid", account.DeviceId},
                               {"devicetype", "ios"},
                               {"skusid", std::to_string(rechargeId)},
                               {"orderkey", orderKey},
                               {"chargetype", "Pay_IOSBilling"},
                               {"account", account.Aid},
                               {"token", account.Token}},
                              AnswerSeconds);
}

std::string PlatformHuawei::ReadOrderNumber(const WWWAnswer& answer) const {
  if (!answer.Error().empty()) throw engine::InputOutputError(answer.Error());
  Json reply = Json::Parse(answer.Body());
  // A reply without a result reads as -1 and so counts as a refusal; only 0 lets the number
  // through. Order catches this and the connection error above alike, and then fails the purchase.
  if (int result = reply.Int("result", -1); result != 0) throw PublisherRefusal(std::to_string(result));
  return reply.Text("orderNo");
}

engine::Pin<WWWAnswer> PlatformHuawei::AskForConfirmation(const StoreBilling::Delivery& delivery) const {
  // Without the order's number a yes could mean any other order, and this one would be consumed for nothing.
  return WWWLoader::FetchPost(PayAddress("/huawei"),
                              {{"appid", std::to_string(TessilSDKDefinition::Settings().AppId)},
                               {"channel", "Huawei"},
                               {"orderId", delivery.OrderKey}},
                              AnswerSeconds);
}

}  // namespace game
