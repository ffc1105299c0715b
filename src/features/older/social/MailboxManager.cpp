/*
 * Keeps the letters in memory and mirrors them as one JSON text in the preferences. The
 * constructor reads that text; MarkRead and ConsumeMessage write the whole list anew. With
 * NetworkEnabled both directions are skipped, so the letters last only as long as the manager
 * does.
 */
#include "features/older/social/MailboxManager.h"

#include "data/GameConfig.h"
#include "engine/core/Format.h"
#include "engine/io/Preferences.h"
#include "foundation/LoggerHelper.h"

namespace game {

using engine::Json;

namespace {

constexpr const char* Key = "_Mail_";
constexpr int DataVersion = 100;

}  // namespace

// The profile dialog uses this both for its list and for its notice of unread letters, so a new
// type appears in both unless it is excluded here.
bool MailboxMessage::IsReadable() const {
  return MessageType != MailType::FriendInvite && MessageType != MailType::FriendGift &&
         MessageType != MailType::AutoConsume;
}

Json MailboxMessage::ToJson() const {
  // IsProcessing isn't written, so a loaded letter starts with false.
  return Json::NewObject({{"header", Json::NewObject({{"id", Id},
                                                      {"status", engine::NameOf(Status)},
                                                      {"title", Title},
                                                      {"date", std::to_string(Date)},
                                                      {"senderType", engine::NameOf(Sender)},
                                                      {"senderId", SenderId},
                                                      {"mailType", engine::NameOf(MessageType)}})},
                          {"payload", Payload}});
}

MailboxMessage MailboxMessage::FromJson(const Json& saved) {
  const Json header = saved["header"];
  // A missing or unknown enum name falls back to the field's default, so one odd value doesn't
  // cost the whole letter.
  return {.Id = header.Text("id"),
          .Status = engine::FindEnum<MailStatus>(header.Text("status")).value_or(MailStatus::Unread),
          .Title = header.Text("title"),
          .Date = engine::ParseNumber<int64_t>(header.Text("date"), 0),
          .Sender = engine::FindEnum<MailSender>(header.Text("senderType")).value_or(MailSender::System),
          .SenderId = header.Text("senderId"),
          .MessageType = engine::FindEnum<MailType>(header.Text("mailType")).value_or(MailType::Basic),
          .Payload = saved["payload"]};
}

MailboxManager::MailboxManager() {
  if (GameConfig::Get().NetworkEnabled) return;
  const Json saved = Json::ParseOrEmpty(engine::Preferences::Text(Key));
  // A text without a version, such as the empty one of a first start, passes as the current
  // version and simply yields no letters.
  const int version = saved.Int("_version", DataVersion);
  if (version != DataVersion) {
    LoggerHelper::Error("Unknown version: " + std::to_string(version));
    return;
  }
  for (const Json& message : saved["messages"]) Messages.push_back(MailboxMessage::FromJson(message));
}

// The pointer leads into the vector, so adding or erasing letters can invalidate it.
MailboxMessage* MailboxManager::GetMessage(const std::string& id) {
  auto found = std::ranges::find(Messages, id, &MailboxMessage::Id);
  return found == Messages.end() ? nullptr : &*found;
}

void MailboxManager::MarkRead(const std::string& id) {
  if (MailboxMessage* message = GetMessage(id)) message->Status = MailStatus::Read;
  SaveMailbox();
}

void MailboxManager::ConsumeMessage(const std::string& id) {
  // An unknown id erases nothing, so consuming a letter twice does no harm.
  auto found = std::ranges::find(Messages, id, &MailboxMessage::Id);
  if (found != Messages.end()) Messages.erase(found);
  SaveMailbox();
}

void MailboxManager::SendGiftToSelf(MailboxMessage message) {
  // These letters all share one id, so GetMessage and ConsumeMessage reach the earliest of them.
  message.Id = "IS_SELF";
  Messages.push_back(std::move(message));
}

void MailboxManager::ProcessAutoConsumeMails() {
  // This only sets the mark; a letter without a receipt keeps waiting.
  for (MailboxMessage& message : Messages)
    if (message.MessageType == MailType::AutoConsume && !message.Payload.Text("escrowReceipt").empty())
      message.IsProcessing = true;
}

void MailboxManager::SaveMailbox() const {
  if (GameConfig::Get().NetworkEnabled) return;
  Json messages = Json::NewList();
  for (const MailboxMessage& message : Messages) messages.Add(message.ToJson());
  engine::Preferences::Set(Key, Json::NewObject({{"_version", DataVersion}, {"messages", messages}}).Write());
}

}  // namespace game
