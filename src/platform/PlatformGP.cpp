#include "platform/PlatformGP.h"

#include "foundation/LoggerHelper.h"
#include "model/PlayerData.h"
#include "net/WWWLoader.h"
#include "platform/PublisherReply.h"
#include "platform/TessilSDKClient.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "ui/TipDialog.h"

namespace game {

using engine::StoreBilling;

namespace {

constexpr float AnswerSeconds = 10;

std::string PayAddress(const std::string& path) {
  return TessilSDKDefinition::Settings().PayHost + path;
}

engine::Pin<WWWAnswer> AskForOrder(int rechargeId, const std::string& orderKey) {
  const auto& settings = TessilSDKDefinition::Settings();
  const AccountInstance& account = *AccountManager::CurrentAccount();
  return WWWLoader::FetchPost(PayAddress("/order/create?uid=" + std::to_string(PlayerData::Get().Uuid) +
                                         "&serverid=" + std::to_string(account.LastServerId)),
                              {{"appid", std::to_string(settings.AppId)},
                               {"channel", "GooglePlay"},
                               {"deviceid", account.DeviceId},
                               {"devicetype", "android"},
                               {"rechargeId", std::to_string(rechargeId)},
                               {"orderkey", orderKey},
                               {"chargetype", "Pay_GoogleBilling"},
                               {"aid", account.Aid},
                               {"token", account.Token},
                               {"bigVersion", settings.LocalBigVersion}},
                              AnswerSeconds);
}

}  // namespace

void PlatformGP::Pay(int rechargeId, const std::string& orderKey, PayCallback done) {
  WWWLoader::Instance()->StartRoutine(Order(this, rechargeId, orderKey, std::move(done)));
}

engine::Routine PlatformGP::Order(engine::Pin<PlatformGP> platform, int rechargeId, std::string orderKey,
                                  PayCallback done) {
  std::string orderNo;
  if (StoreBilling::Get().Availability() == 0) {
    auto answer = AskForOrder(rechargeId, orderKey);
    co_await answer;
    try {
      orderNo = ReadPublisherData(*answer).Text("orderNo");
    } catch (const engine::Exception& failure) {
      LoggerHelper::Warning("The publisher makes no order: " + failure.Message());
    }
  }
  if (!orderNo.empty())
    platform->PayOrder(rechargeId, orderNo, std::move(done));
  else if (done)
    done(false);
}

void PlatformGP::PayOrder(int rechargeId, const std::string& orderNo, PayCallback done) {
  if (!m_PayCallback.emplace(orderNo, std::move(done)).second)
    return LoggerHelper::Error("do Pay but Repeat order " + orderNo);
  StoreBilling::Get().Pay(std::to_string(rechargeId), orderNo, [](const StoreBilling::Payment& payment) {
    if (payment.ErrorCode == 0) return;
    LoggerHelper::Warning("Pay Failed:" + std::to_string(payment.ErrorCode));
    TipDialog::Show("Tip/PayFailed");
  });
}

void PlatformGP::ProvideContentWithOrder(const StoreBilling::Delivery& delivery) {
  WWWLoader::Instance()->StartRoutine(Confirm(this, delivery));
}

engine::Routine PlatformGP::Confirm(engine::Pin<PlatformGP> platform, StoreBilling::Delivery delivery) {
  // Orders of an earlier run come before the login.
  auto answer = WWWLoader::FetchPost(PayAddress("/google/order"),
                                     {{"appid", std::to_string(TessilSDKDefinition::Settings().AppId)},
                                      {"channel", "GooglePlay"},
                                      {"deviceId", TessilSDKClient::GetUserData().DeviceId},
                                      {"signature", delivery.Signature},
                                      {"oriJson", delivery.Receipt},
                                      {"orderId", delivery.OrderKey}},
                                     AnswerSeconds);
  co_await answer;
  bool isConfirmed = false;
  try {
    ReadPublisherReply(*answer);
    isConfirmed = true;
    StoreBilling::Get().Consume(delivery.OrderId);
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("The order " + delivery.OrderKey + " is not confirmed: " + failure.Message());
  }
  auto waiting = platform->m_PayCallback.extract(delivery.OrderKey);
  if (waiting && waiting.mapped()) waiting.mapped()(isConfirmed);
}

std::string PlatformGP::GetPrice(int rechargeId) const {
  return StoreBilling::Get().Price(std::to_string(rechargeId));
}

std::string PlatformGP::GetCurrencyCode(int rechargeId) const {
  return StoreBilling::Get().CurrencyCode(std::to_string(rechargeId));
}

}  // namespace game
