#pragma once

#include <string>
#include <vector>

namespace game {

// A player's identity at the publisher.
struct AccountInstance {
  std::string Aid;  // a number in decimal
  std::string AccountType;
  std::string DeviceId;
  std::string Token;  // of the present sign-in; never logged or stored
  int LastServerId = -1;
};

class AccountManager {
 public:
  // None before the first sign-in.
  static const AccountInstance* CurrentAccount();
  static void SetCurrentAccount(const AccountInstance& account);
  // All that have played in this run, the last one first.
  static const std::vector<AccountInstance>& HistoryAccounts();
};

}  // namespace game
