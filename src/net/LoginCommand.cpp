/*
 * Builds the login message from the current account, the platform, the versions and the language.
 * It throws when there is no account or its id is not a number, and it notes the chosen player per
 * server in the account's settings.
 */
#include "net/LoginCommand.h"

#include "engine/core/Format.h"
#include "engine/io/Json.h"
#include "login.pb.h"
#include "model/DataManager.h"
#include "platform/PlatformManager.h"
#include "settings/SettingUtil.h"
#include "startup/AccountManager.h"
#include "startup/update/VersionManager.h"

namespace game {

namespace {

// Gives 0 both for a server that isn't in the list and for one without a last player.
int64_t FindLastPlayer(int serverId) {
  for (const ServerData& server : DataManager::Instance()->SeverList())
    if (server.ServerId == serverId) return server.LastLoginPlayer() ? server.LastLoginPlayer()->Playerid : 0;
  return 0;
}

void RememberPlayer(int serverId, int64_t uid) {
  using engine::Json;
  // Its members are numbers of servers; anything else is not ours.
  Json players = Json::ParseOrEmpty(SettingUtil::GetAccountString(EAccountSettingKey::Server_Uid_Map));
  std::string key = std::to_string(serverId);
  // An unknown player doesn't overwrite a known one: with uid 0 an existing entry stays, while a
  // server without an entry gets 0.
  if (uid == 0 && players.Has(key)) return;
  players.Set(key, uid);
  SettingUtil::SetAccountString(EAccountSettingKey::Server_Uid_Map, players.Write());
}

}  // namespace

::Login BuildLogin() {
  const AccountInstance* account = AccountManager::CurrentAccount();
  if (!account) throw engine::InvalidOperation("there is no account");
  auto aid = engine::FindNumber<int64_t>(account->Aid);
  if (!aid) throw engine::InvalidOperation("the account has no number: " + account->Aid);

  ::Login login;
  login.set_deviceid(account->DeviceId);
  login.set_aid(*aid);
  login.set_pf(PlatformManager::CurPlatform()->PlatformName());
  login.set_token(account->Token);
  login.set_serverid(account->LastServerId);
  login.set_uid(FindLastPlayer(account->LastServerId));
  login.set_version(VersionManager::GetLocalBigVersion());
  login.set_versioncode(VersionManager::GetLocalSmallVersion());
  login.set_language(SettingUtil::GetPlayerLanguage());
  RememberPlayer(login.serverid(), login.uid());
  return login;
}

}  // namespace game
