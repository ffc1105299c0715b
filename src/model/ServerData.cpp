/*
 * Reads an account's players from the publisher's JSON and finds the one last used on a server, by
 * a map in the account's settings from server number to player id.
 */
#include "model/ServerData.h"

#include "engine/io/Json.h"
#include "settings/SettingUtil.h"

namespace game {

std::vector<PlayerDataForServer> PlayerDataForServer::ReadAll(const engine::Json& list) {
  std::vector<PlayerDataForServer> players;
  for (const engine::Json& player : list) players.push_back({player.Long("uid"), player.Text("playerName")});
  return players;
}

const PlayerDataForServer* ServerData::LastLoginPlayer() const {
  if (PlayerDataList.empty()) return nullptr;
  auto lastPlayers =
      engine::Json::ParseOrEmpty(SettingUtil::GetAccountString(EAccountSettingKey::Server_Uid_Map));
  engine::Json last = lastPlayers[std::to_string(ServerId)];
  // Without a stored number, or when that player is no longer listed, the first one is answered.
  // The pointer leads into PlayerDataList and holds only until that list changes.
  for (const PlayerDataForServer& player : PlayerDataList)
    if (last.IsNumber() && player.Playerid == last.AsLong()) return &player;
  return &PlayerDataList.front();
}

}  // namespace game
