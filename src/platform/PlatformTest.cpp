/*
 * Builds two publisher addresses from the configured host and the current account, one for the
 * server list and one for noting a login.
 */
#include "platform/PlatformTest.h"

#include "platform/TessilSDKDefinition.h"
#include "startup/AccountManager.h"

namespace game {

namespace {

// A missing account and an empty number both give "0".
std::string Aid() {
  const AccountInstance* account = AccountManager::CurrentAccount();
  return account && !account->Aid.empty() ? account->Aid : "0";
}

}  // namespace

std::string PlatformTest::ServerListUrl() const {
  return TessilSDKDefinition::Settings().Host + "/get/serverlist?aid=" + Aid();
}

// Empty without a host; without an account, sid is -1.
std::string PlatformTest::LoginDotUrl() const {
  const std::string& host = TessilSDKDefinition::Settings().Host;
  if (host.empty()) return "";
  const AccountInstance* account = AccountManager::CurrentAccount();
  return host + "/log/login?aid=" + Aid() + "&sid=" + std::to_string(account ? account->LastServerId : -1);
}

}  // namespace game
