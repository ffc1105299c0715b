#pragma once

#include <map>

#include "features/chat/ChatManager.h"
#include "protocol/MessageList.h"

class FriendInfoResponse;
class FriendsApplyRecord;
class FriendsInfo;

namespace game {

// The player's friends, who asks to be one, and what they write to each other:
// PlayerData::Get().Record<FriendManager>().
class FriendManager {
 public:
  using Friend = std::shared_ptr<const ::FriendsInfo>;
  using Application = std::shared_ptr<const ::FriendsApplyRecord>;

  // Pinned ones first, then who has spoken last.
  const std::vector<Friend>& FriendsList() const { return m_FriendsList; }
  Friend FindFriend(int64_t uid) const;  // none when he is no friend
  static int MostFriends();
  // The oldest first.
  const std::vector<Application>& ApplyRecordList() const { return m_ApplyRecordList; }
  // With whoever it is, friend or not.
  const ChatLines& Conversation(int64_t uid) { return m_ChatMessageDatas[uid]; }

  bool HasNewMessage(int64_t uid) const;
  void MarkRead(int64_t uid);
  void Pin(int64_t uid, bool isPinned);

  // --- What the server tells ---
  // At each login, with all that was said while the connection was away.
  void OnInitChatMessage(const Messages<::ChatMessage>& messages);
  void OnInitFriendList(const ::FriendInfoResponse& all);
  void OnPushChatMessage(const Messages<::ChatMessage>& messages);
  void OnPushFriendApply(const ::FriendsApplyRecord& record);
  void OnPushFriendAccept(const ::FriendsInfo& info);
  // The conversation stays, in case they make it up.
  void OnPushFriendDelete(int64_t uid);
  void OnRemoveFriendsApplyRecordInfo(int64_t uid);
  // It has taken what the player wrote.
  void OnSent(int64_t uid, const std::string& content);

 private:
  // Who has just spoken comes right behind the pinned ones.
  void OnSortFriendList(int64_t uid = 0);

  std::vector<Friend> m_FriendsList;
  std::vector<Application> m_ApplyRecordList;
  std::map<int64_t, ChatLines> m_ChatMessageDatas;  // by the other player
  bool m_HasLoggedIn = false;                       // in this run
  // Written by the player and told by a login, while the answer to them was still under way.
  ChatLines m_Unanswered;
};

}  // namespace game
