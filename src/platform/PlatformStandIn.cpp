/*
 * Lets the player of a test build decide in a dialog how a purchase ends, and then runs it through
 * the steps of PlatformGP against the fake store.
 */
#include "platform/PlatformStandIn.h"

#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "features/shop/RechargePrototype.h"
#include "platform/StandInStoreDialog.h"
#include "ui/DialogManager.h"

namespace game {

void PlatformStandIn::Pay(int rechargeId, const std::string& orderKey, PayCallback done) {
  engine::Pin<PlatformStandIn> platform = this;
  DialogManager::PopDialog<StandInStoreDialog>()->Ask(
      rechargeId, {engine::Nobody, [=](bool isPaid) {
                     constexpr int refused = 1;
                     auto& store = engine::FakeStoreBilling::Get();
                     // Lined up before Pay, so that it is there when the store is asked. Any code
                     // but 0 counts as a failed payment in PlatformGP.
                     if (!isPaid) store.Payments.Next({.ErrorCode = refused});
                     // The qualified name avoids the virtual call, which would open the dialog
                     // again.
                     platform->PlatformGP::Pay(rechargeId, orderKey, done);
                   }});
}

std::string PlatformStandIn::GetPrice(int rechargeId) const {
  return engine::ToExactText(RechargeDatas[rechargeId].DefaultDollarPrice);
}

// The figures are the same in both.
std::string PlatformStandIn::GetCurrencyCode(int) const {
  const std::string& language = engine::Device::Known().Language;
  // So "de-AT" gives "EUR", but "es-MX" gives "USD".
  const bool isInEuros = language.starts_with("de") || language == "es" || language == "es-ES";
  return isInEuros ? "EUR" : "USD";
}

}  // namespace game
