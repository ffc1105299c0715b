/*
 * Holds the one player model and the server lists from the sign-in. A login message either builds
 * the model or refreshes the present one, and then the login steps run on it. Other code reaches
 * the model through NativePlayerData and has to expect null.
 */
#include "model/DataManager.h"

#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"

namespace game {

// Both are defined here because the unique_ptr needs the complete PlayerData, which the header
// only declares.
DataManager::DataManager() = default;
DataManager::~DataManager() = default;

PlayerData* DataManager::NativePlayerData() {
  DataManager* manager = Instance();
  return manager ? manager->m_NativePlayerData.get() : nullptr;
}

bool DataManager::BuildNativerPlayer(const ::Init& state) {
  if (m_NativePlayerData) {
    // The object stays the same across logins, so pointers to it remain valid. A failure ends
    // here, before any login step runs.
    if (!m_NativePlayerData->RefreshPlayerData(state)) return false;
  } else {
    m_NativePlayerData = PlayerData::BuildAPlayerData(state);
    if (!m_NativePlayerData) return false;
  }
  LoginStep::TakeAll(LoginStep::LoggedIn, *m_NativePlayerData, state);
  return true;
}

void DataManager::OnDestroy() {
  // Until the next login, nothing counts as that player's setting.
  SettingUtil::UsePlayer(0);
}

void DataManager::CacheServerData(const ServerData& server) {
  m_CachedServers[server.ServerId] = server;
}

std::vector<ServerData> DataManager::SeverList() const {
  std::vector<ServerData> servers;
  // The map goes up by id and each server is put in front: 1, 2, 3 come out as 3, 2, 1.
  for (const auto& [id, server] : m_CachedServers) servers.insert(servers.begin(), server);
  return servers;
}

void DataManager::CacheServerConnectInfo(const std::string& ip, const std::vector<int>& ports) {
  if (ip.empty()) return LoggerHelper::Error("CacheServerConnectInfo But IP Is Null Or Empty");
  if (ports.empty())
    return LoggerHelper::Error("CacheServerConnectInfo But Ports Is Null Or Count = 0,IP:" + ip);
  // A known address keeps its place and gets the new ports in exchange for the old.
  for (ServerConnectInfoData& known : m_ServerConnectInfos)
    if (known.IP == ip) return void(known.Ports = ports);
  m_ServerConnectInfos.push_back({ip, ports});
}

MANAGER(DataManager)

}  // namespace game
