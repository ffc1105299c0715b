#include "model/ServerData.h"

#include "engine/io/Json.h"
#include "settings/SettingUtil.h"

namespace game {

const PlayerDataForServer* ServerData::LastLoginPlayer() const {
  if (PlayerDataList.empty()) return nullptr;
  auto lastPlayers =
      engine::Json::ParseOrEmpty(SettingUtil::GetAccountString(EAccountSettingKey::Server_Uid_Map));
  engine::Json last = lastPlayers[std::to_string(ServerId)];
  for (const PlayerDataForServer& player : PlayerDataList)
    if (last.IsNumber() && player.Playerid == last.AsLong()) return &player;
  return &PlayerDataList.front();
}

}  // namespace game
