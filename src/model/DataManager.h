#pragma once

#include "foundation/Singleton.h"
#include "model/ServerData.h"

class Init;

namespace game {

class PlayerData;

// Owns the player's model, and what the sign-in tells of the servers.
class DataManager final : public Singleton<DataManager> {
 public:
  DataManager();

  // None before the first login.
  static PlayerData* NativePlayerData();
  // Builds the model, or brings the present one up to date. False when the message holds no player.
  bool BuildNativerPlayer(const ::Init& state);

  // Adds a server, or replaces the one of that id.
  void CacheServerData(const ServerData& server);
  // The newest first.
  std::vector<ServerData> SeverList() const;

  void CacheServerConnectInfo(const std::string& ip, const std::vector<int>& ports);
  // In the order in which they first came.
  const std::vector<ServerConnectInfoData>& ServerConnectInfoList() const { return m_ServerConnectInfos; }

  void OnDestroy() override;

 private:
  ~DataManager() override;

  std::unique_ptr<PlayerData> m_NativePlayerData;
  std::map<int, ServerData> m_CachedServers;
  std::vector<ServerConnectInfoData> m_ServerConnectInfos;
};

}  // namespace game
