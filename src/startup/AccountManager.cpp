#include "startup/AccountManager.h"

#include <optional>

#include "engine/core/Static.h"
#include "settings/SettingUtil.h"

namespace game {

namespace {
engine::Static<std::optional<AccountInstance>> current;
}

const AccountInstance* AccountManager::CurrentAccount() {
  return *current ? &**current : nullptr;
}

void AccountManager::SetCurrentAccount(const AccountInstance& account) {
  *current = account;
  SettingUtil::UseAccount(account.Aid);
}

}  // namespace game
