#pragma once

#include <string>

#include "engine/core/EnumTable.h"

namespace game {

ENUM(EGameState, NOT_ACTIIVE, LAUNCHING, GAMING);

// What the publisher's services and the game tell each other.
class TessilSDKDefinition {
 public:
  static EGameState& GameState();

  // Set when the configuration has been read. Hosts are addresses without a path.
  struct Deployment {
    int AppId = 1;
    std::string Host;              // of devices, versions and the state of servers
    std::string AccountHost;       // of logins
    std::string PayHost;           // of orders for real money
    std::string ServerListHost;    // of the list of game servers
    std::string WebHost;           // of pages to read, and of notes about failed logins
    std::string ServerUpdateHost;  // a whole address: tells whether the servers are being updated
    std::string DeviceType;        // "android"
    std::string LocalBigVersion;   // of this program
  };
  static Deployment& Settings();
};

}  // namespace game
