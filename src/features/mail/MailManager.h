#pragma once

#include <memory>
#include <vector>

#include "protocol/MessageList.h"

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

  // What the server tells.
  void HandleGetAllMail(const Messages<::PlayerMail>& all);
  void HandleMailPush(const Messages<::PlayerMail>& mails);
  void OnReceived(int64_t uuid);
  void OnDeleted(int64_t uuid);

 private:
  std::vector<Mail> m_AllMailList;
};

}  // namespace game
