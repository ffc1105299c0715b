/*
 * Leads a purchase from the order to its confirmation, in two routines that meet in m_PayCallback.
 * Order gets a number from the publisher, files the caller's callback under it and hands product
 * and number to the store. The store's delivery comes in through ProvideContentWithOrder; Confirm
 * then asks the publisher until there is a verdict, and takes the callback out by the same number.
 * The requests and the reading of the order number are virtual, so another store can keep the
 * sequence and change what is sent.
 */
#include "platform/PlatformGP.h"

#include "foundation/LoggerHelper.h"
#include "net/WWWLoader.h"
#include "platform/PublisherReply.h"
#include "platform/TessilSDKClient.h"
#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"
#include "ui/DialogManager.h"
#include "ui/LoadingManager.h"
#include "ui/TipDialog.h"

namespace game {

using engine::StoreBilling;

// --- At the publisher ---

std::string PlatformGP::PayAddress(const std::string& path) {
  return TessilSDKDefinition::Settings().PayHost + path;
}

// The path must have no query of its own, as the query begins here: "/order/create" becomes
// PayHost + "/order/create?uid=...&serverid=...". There must be a current account.
std::string PlatformGP::OrderAddress(const std::string& path) {
  return PayAddress(path + "?uid=" + TessilSDKClient::GetUserData().Uid +
                    "&serverid=" + std::to_string(AccountManager::CurrentAccount()->LastServerId));
}

engine::Pin<WWWAnswer> PlatformGP::AskForOrder(int rechargeId, const std::string& orderKey) const {
  const auto& settings = TessilSDKDefinition::Settings();
  const AccountInstance& account = *AccountManager::CurrentAccount();
  return WWWLoader::FetchPost(OrderAddress("/order/create"),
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

std::string PlatformGP::ReadOrderNumber(const WWWAnswer& answer) const {
  return ReadPublisherData(answer).Text("orderNo");
}

// The publisher's number comes back as OrderKey, because Order gave it to the store in that place.
// OrderId is what Consume takes.
engine::Pin<WWWAnswer> PlatformGP::AskForConfirmation(const StoreBilling::Delivery& delivery) const {
  // Orders of an earlier run come before the login.
  return WWWLoader::FetchPost(PayAddress("/google/order"),
                              {{"appid", std::to_string(TessilSDKDefinition::Settings().AppId)},
                               {"channel", "GooglePlay"},
                               {"deviceId", TessilSDKClient::GetUserData().DeviceId},
                               {"signature", delivery.Signature},
                               {"oriJson", delivery.Receipt},
                               {"orderId", delivery.OrderKey}},
                              AnswerSeconds);
}

// --- A purchase ---

void PlatformGP::Pay(int rechargeId, const std::string& orderKey, PayCallback done) {
  WWWLoader::Instance()->StartRoutine(Order(this, rechargeId, orderKey, std::move(done)));
}

// The order key is taken by value because the routine goes on after Pay has returned, when a
// reference to the caller's text could dangle.
engine::Routine PlatformGP::Order(engine::Pin<PlatformGP> platform, int rechargeId, std::string orderKey,
                                  PayCallback done) {
  // Stays null unless the platform keeps the player waiting. The store's callback holds a copy, so
  // the Loading can outlive this routine.
  std::shared_ptr<Loading> wait;
  std::string orderNo;
  // If the store is not available, the publisher is not asked: the number stays empty, and the
  // purchase ends below as if he had made no order.
  if (StoreBilling::Get().Availability() == 0) {
    if (platform->IsPlayerKeptWaiting()) wait = std::make_shared<Loading>(LoadingType::PAYMENT);
    auto answer = platform->AskForOrder(rechargeId, orderKey);
    co_await answer;
    try {
      orderNo = platform->ReadOrderNumber(*answer);
    } catch (const engine::Exception& failure) {
      LoggerHelper::Warning("The publisher makes no order: " + failure.Message());
    }
  }
  // An order is paid once. Whoever asks for it again hears that he has not paid.
  if (orderNo.empty() || platform->m_PayCallback.contains(orderNo)) {
    if (!orderNo.empty()) LoggerHelper::Error("do Pay but Repeat order " + orderNo);
    TipDialog::Refuse("Tip/PayFailed");
    if (done) done(false);
    co_return;
  }
  // Filed before the store is called, because Confirm looks for the entry once a delivery comes.
  // The routine is not suspended between the check above and this line.
  platform->m_PayCallback[orderNo] = std::move(done);
  StoreBilling::Get().Pay(platform->ProductId(rechargeId), orderNo,
                          {engine::Nobody, [wait](const StoreBilling::Payment& payment) {
                             if (payment.ErrorCode == 0) return;
                             LoggerHelper::Warning("Pay Failed:" + std::to_string(payment.ErrorCode));
                             if (!payment.IsCancelled) TipDialog::Show("Tip/PayFailed");
                           }});
}

void PlatformGP::ProvideContentWithOrder(const StoreBilling::Delivery& delivery) {
  WWWLoader::Instance()->StartRoutine(Confirm(this, delivery));
}

// What the publisher says of an order that was paid; nothing as long as he can't be reached.
enum class Verdict { None, Confirmed, Refused };

static Verdict VerdictIn(const WWWAnswer& answer, const std::string& order) {
  try {
    ReadPublisherReply(answer);
    return Verdict::Confirmed;
  } catch (const engine::Exception& failure) {
    LoggerHelper::Warning("The order " + order + " is not confirmed: " + failure.Message());
    // Only a PublisherRefusal is final. Any other engine exception gives None, and Confirm asks
    // again.
    return dynamic_cast<const PublisherRefusal*>(&failure) ? Verdict::Refused : Verdict::None;
  }
}

static void TellOfOrder(const char* term) {
  constexpr float secondsToRead = 4;
  if (auto tip = DialogManager::NewDialog<TipDialog>()) tip->ShowTerm(term, secondsToRead);
}

// The player has paid: he is told when it takes longer, and the publisher is asked until he answers. If he
// refuses, the store delivers the order again at the next start.
engine::Routine PlatformGP::Confirm(engine::Pin<PlatformGP> platform, StoreBilling::Delivery delivery) {
  constexpr float firstPause = 5, longestPause = 60;
  bool isAwaited = false;  // by whoever has ordered it in this run
  // The pauses last 5, 10, 20, 40 and then 60 seconds, as 80 is cut to the longest.
  for (float pause = firstPause;; pause = std::min(pause * 2, longestPause)) {
    auto answer = platform->AskForConfirmation(delivery);
    co_await answer;
    const Verdict verdict = VerdictIn(*answer, delivery.OrderKey);
    if (verdict == Verdict::Confirmed) StoreBilling::Get().Consume(delivery.OrderId);
    // The first round takes the callback out, so later rounds can't call it again or repeat
    // Tip/PayLate. With the verdict None it hears false at once, though the asking goes on.
    // isAwaited remembers the entry, so a later refusal is still shown; an order of an earlier run
    // has none, and its refusal is only logged.
    auto waiting = platform->m_PayCallback.extract(delivery.OrderKey);
    isAwaited |= !waiting.empty();
    if (verdict == Verdict::None && waiting) TellOfOrder("Tip/PayLate");
    if (verdict == Verdict::Refused && isAwaited) TellOfOrder("Tip/PayRefused");
    if (waiting && waiting.mapped()) waiting.mapped()(verdict == Verdict::Confirmed);
    if (verdict != Verdict::None) co_return;
    co_await engine::RealSeconds(pause);
  }
}

// Asks by the plain recharge number, not by ProductId, so a store with other product names has to
// override this and GetCurrencyCode too.
std::string PlatformGP::GetPrice(int rechargeId) const {
  return StoreBilling::Get().Price(std::to_string(rechargeId));
}

std::string PlatformGP::GetCurrencyCode(int rechargeId) const {
  return StoreBilling::Get().CurrencyCode(std::to_string(rechargeId));
}

}  // namespace game
