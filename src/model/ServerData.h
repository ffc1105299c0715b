#pragma once

#include <string>
#include <vector>

namespace engine {
class Json;
}

namespace game {

// One of the account's players on one server.
struct PlayerDataForServer {
  int64_t Playerid = 0;
  std::string Playername;

  // As the publisher lists them.
  static std::vector<PlayerDataForServer> ReadAll(const engine::Json& list);
};

// A game server as the publisher lists it.
struct ServerData {
  int ServerId = 0;
  std::string ServerName;
  std::string Zone;
  std::vector<PlayerDataForServer> PlayerDataList;

  // The one who was here last; none without players.
  const PlayerDataForServer* LastLoginPlayer() const;
};

// Where game servers are reached.
struct ServerConnectInfoData {
  std::string IP;
  std::vector<int> Ports;  // to be tried in this order
};

}  // namespace game
