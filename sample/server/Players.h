#pragma once

#include "server/Player.h"

namespace server {

// All players and inhabitants, and the file that keeps them.
class Players {
 public:
  // Without a file, they are gone at the end.
  explicit Players(std::string saveFile);

  Player& Add(const std::string& deviceId);
  Player* Find(int64_t aid);
  Player* FindByUid(int64_t uid) { return Find(uid - Player::FirstUid); }
  // By the key of his device or of his sign-in.
  Player* FindByKey(const std::string& key);
  std::vector<Player*> All() const;

  // What belongs to nobody alone, one record of each kind: Kept<AllGuilds>().
  template <class Message>
  Message& Kept() {
    return m_Shared.Of<Message>();
  }

  // Does some work. When it throws, everybody is as before.
  void Attempt(const std::function<void()>& work);

  // After each change that a client hears of, so that the server may be killed at any time. What a full disk
  // doesn't take is saved with the next change.
  void Save() const;

 private:
  void Load();
  int64_t NewAid() const;

  std::string m_SaveFile;
  std::map<int64_t, std::unique_ptr<Player>> m_Players;
  KeptRecords m_Shared;
};

}  // namespace server
