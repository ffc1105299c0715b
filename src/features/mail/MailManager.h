#pragma once

#include <memory>
#include <set>
#include <vector>

#include "protocol/MessageList.h"

class PlayerMail;

namespace game {

// The player's letters: PlayerData::Get().Record<MailManager>().
class MailManager {
 public:
  using Mail = std::shared_ptr<const ::PlayerMail>;

  // The newest first.
  const std::vector<Mail>& AllMailList() const { return m_AllMailList; }
  // None when there is none of that number.
  Mail GetPlayerMailByUuid(int64_t uuid) const;
  // Whether one has yet to be read, or something lies in it.
  bool IsPlayerHasReward() const;

  // Asks the server for all of them.
  void GetAllMail();

  // What the server tells.
  void HandleGetAllMail(const Messages<::PlayerMail>& all);
  void HandleMailPush(const Messages<::PlayerMail>& mails);
  void OnReceived(int64_t uuid);
  void OnDeleted(int64_t uuid);

 private:
  void Add(const Messages<::PlayerMail>& mails);

  std::vector<Mail> m_AllMailList;
  std::set<int64_t> m_NewSinceAsked;  // the answer may not know of them yet
};

}  // namespace game
