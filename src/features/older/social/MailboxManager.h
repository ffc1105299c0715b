#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"

namespace game {

ENUM(MailStatus, Unread, Read);
ENUM(MailSender, System, Player);
ENUM(MailType, Basic, QuestReward, GuildMessage, UpdateNotes, BattleReport, FriendInvite, FriendGift,
     SoulstoneConversion, EscrowNotification, AutoConsume);

struct MailboxMessage {
  std::string Id;
  MailStatus Status = MailStatus::Unread;
  std::string Title;  // or its term
  int64_t Date = 0;
  MailSender Sender = MailSender::System;
  std::string SenderId;
  MailType MessageType = MailType::Basic;
  engine::Json Payload{};     // "content", "desc", "quantity" or "escrowReceipt", by its type
  bool IsProcessing = false;  // what it brings is on its way

  // The others are gifts of friends, or nobody's business.
  bool IsReadable() const;

  engine::Json ToJson() const;
  static MailboxMessage FromJson(const engine::Json& saved);
};

// The older letters, which stay on the device: PlayerData::Get().Record<MailboxManager>(). So far nobody
// writes any.
class MailboxManager {
 public:
  // With those of the last run, if the game has no network.
  MailboxManager();

  std::vector<MailboxMessage> Messages;
  // None when there is none any more.
  MailboxMessage* GetMessage(const std::string& id);
  void MarkRead(const std::string& id);
  // It is gone then.
  void ConsumeMessage(const std::string& id);
  void SendGiftToSelf(MailboxMessage message);
  // Letters that nobody reads: they bring something by themselves.
  void ProcessAutoConsumeMails();

 private:
  void SaveMailbox() const;
};

}  // namespace game
