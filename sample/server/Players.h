#pragma once

#include "server/Player.h"

namespace server {

// All players, and the file that keeps them.
class Players {
 public:
  // Without a file, they are gone at the end.
  explicit Players(std::string saveFile);

  Player& Add(const std::string& deviceId);
  Player* Find(int64_t aid);
  Player* FindByDevice(const std::string& deviceId);
  std::vector<Player*> Everybody() const;

  // After each change that a client hears of, so that the server may be killed at any time.
  void Save() const;

 private:
  std::string m_SaveFile;
  std::map<int64_t, std::unique_ptr<Player>> m_Players;
};

}  // namespace server
