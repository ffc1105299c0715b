#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Routine.h"
#include "engine/device/services/StoreBilling.h"

namespace game {

ENUM(PlatformChannelType, TessilGame, AppStore, GooglePlay, Test, Huawei);

// The store through which the game was installed.
class PlatformBase : public engine::Counted {
 public:
  // As the game server knows it: "GooglePlay", "Huawei", "Test".
  virtual std::string PlatformName() const = 0;
  // As the table of adverts knows it.
  virtual PlatformChannelType ChannelType() const { return PlatformChannelType::TessilGame; }
  // Where the game servers are listed.
  virtual std::string ServerListUrl() const;
  // Told when the game server can't be reached; empty when nobody wants to know.
  virtual std::string LoginDotUrl() const;
  // The player is in the game: for the first time in this run, or after a reconnect.
  virtual void EnterGame(bool) {}

  // Brings the DataManager's servers, and the account's players on them, up to date.
  engine::Routine UpdateServerData() const;

  // --- Purchases ---
  // Has the player pay for a product that the game server has made an order for: StartRecharge does it all.
  // The callback may be none. It hears whether the money has arrived; a player who changes his mind is no
  // answer.
  using PayCallback = engine::Callback<void(bool isPaid)>;
  virtual void Pay(int, const std::string&, PayCallback) {}
  // The store has money for an order, perhaps one of an earlier run.
  virtual void ProvideContentWithOrder(const engine::StoreBilling::Delivery&) {}
  // What the store asks for a product, as a decimal number, and its currency: "EUR".
  virtual std::string GetPrice(int) const { return "--"; }
  virtual std::string GetCurrencyCode(int) const { return ""; }
};

class PlatformManager {
 public:
  // Takes the store and the publisher's hosts from the configuration. Throws when that names no store that
  // there is.
  static void InitConfig();

  // The test platform until another is chosen.
  static PlatformBase* CurPlatform();
  static void SetCurPlatform(engine::Pin<PlatformBase> platform);

  // "EUR", and "4.99" for labels; MoneyText puts them together.
  static std::string GetRechargeCurrencyCode(int rechargeId);
  static std::string GetRechargePrice(int rechargeId);
};

}  // namespace game
