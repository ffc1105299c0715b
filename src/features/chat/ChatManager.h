#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "protocol/MessageList.h"

class ChatMessage;
class GameNoticePush;
enum ChatMessageType : int;

namespace game {

// What somebody has written, or the town crier has called out.
struct ChatData {
  explicit ChatData(const ::ChatMessage& message);
  explicit ChatData(const ::GameNoticePush& notice);

  std::shared_ptr<const ::ChatMessage> Message;
  int NoticeProtoID = 0;                 // of the crier's news, in their table
  std::vector<std::string> NoticeParam;  // what stands in them
  bool NeedRecord = true;                // whether it is still there after a restart

  bool IsSelfPlayer() const;
};
using ChatLines = std::vector<std::shared_ptr<const ChatData>>;

// What is said in the guild, and what the town crier tells: PlayerData::Get().Record<ChatManager>(). The last
// lines of both stay on the device. Private conversations belong to the FriendManager.
class ChatManager {
 public:
  // In the order in which they were said.
  const ChatLines& AllChatData(ChatMessageType channel) { return m_AllChatData[channel]; }

  void HandleNewChatMessage(const ::ChatMessage& message);
  // The login tells the guild's last lines, and those of friends. The player has heard some of them.
  void AddMissed(const Messages<::ChatMessage>& messages);
  void HandleNewGameNotice(const ::GameNoticePush& notice);
  // The clerk of the guild writes into its channel: what has happened in the war, and when.
  void AddOneGvGSystemChat(const std::string& content, int64_t time);
  // The guild's announcement for its members, once in a run, below what was said before.
  void AddGuildMessage(const std::string& announcement);

  // From the device.
  void LoadAllChatData();

 private:
  bool IsKnown(const ::ChatMessage& message) const;
  void AddOneChatData(ChatData line);
  void Insert(ChatData line);
  void SaveAllChatData(ChatMessageType channel);

  std::map<ChatMessageType, ChatLines> m_AllChatData;
  bool m_HasShowNotice = false;
};

}  // namespace game
