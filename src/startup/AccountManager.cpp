/*
 * Keeps the accounts of this run in one list whose front is the current one, and passes each new
 * current account on to SettingUtil.
 */
#include "startup/AccountManager.h"

#include "engine/core/Static.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {
engine::Static<std::vector<AccountInstance>> accounts;
}

// The pointer leads into the list, so it holds only until the next SetCurrentAccount.
const AccountInstance* AccountManager::CurrentAccount() {
  return accounts->empty() ? nullptr : &accounts->front();
}

void AccountManager::SetCurrentAccount(const AccountInstance& account) {
  const AccountInstance present = account;  // it may be one of them
  std::erase_if(*accounts, [&](const AccountInstance& known) { return known.Aid == present.Aid; });
  accounts->insert(accounts->begin(), present);
  SettingUtil::UseAccount(present.Aid);
}

const std::vector<AccountInstance>& AccountManager::HistoryAccounts() {
  return *accounts;
}

}  // namespace game
