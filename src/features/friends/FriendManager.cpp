/*
 * Keeps the friends, the applications and the conversations in memory and merges what logins,
 * pushes and the player's own actions tell about them. The same message can come by more than one
 * of these ways, so each way looks for a known copy before it adds a line. The order of the
 * friends list is itself state: it is carried over when a new list arrives, and stable partitions
 * apply pins and recent speakers on top of it. What has been read and who is pinned lives in
 * SettingUtil, and the red points at the end draw on both.
 */
#include "features/friends/FriendManager.h"

#include "chat.pb.h"
#include "data/SystemPrototype.h"
#include "foundation/TimeUtils.h"
#include "friends.pb.h"
#include "model/PlayerData.h"
#include "protocol/Messages.h"
#include "settings/SettingUtil.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

template <class List>
auto FindIn(List& list, int64_t uid) {
  return std::ranges::find_if(list, [uid](const auto& entry) { return entry->uid() == uid; });
}

int64_t OtherPartyOf(const ChatData& line) {
  return line.IsSelfPlayer() ? line.Message->touid() : line.Message->senduid();
}

// Whether a message that the login tells is known already. The player's own ones have the time of his clock,
// which may be some minutes off.
bool IsSame(const ChatData& known, const ChatData& told) {
  // In milliseconds, so five minutes, and exclusive: equal texts of one sender 299,999 apart count
  // as one message, 300,000 apart as two.
  constexpr int64_t fewMinutes = 300'000;
  const ::ChatMessage &a = *known.Message, &b = *told.Message;
  return a.senduid() == b.senduid() && a.content() == b.content() &&
         std::abs(a.sendtime() - b.sendtime()) < fewMinutes;
}

// Takes it out of the list; false when it isn't there.
bool Take(ChatLines& lines, const ChatData& told) {
  const auto found = std::ranges::find_if(lines, [&](const auto& known) { return IsSame(*known, told); });
  if (found == lines.end()) return false;
  lines.erase(found);
  return true;
}

}  // namespace

FriendManager::Friend FriendManager::FindFriend(int64_t uid) const {
  const auto found = FindIn(m_FriendsList, uid);
  return found == m_FriendsList.end() ? nullptr : *found;
}

int FriendManager::MostFriends() {
  constexpr int limit = 66;
  return SystemPara(limit);
}

// --- Messages ---

bool FriendManager::HasNewMessage(int64_t uid) const {
  const auto conversation = m_ChatMessageDatas.find(uid);
  if (conversation == m_ChatMessageDatas.end()) return false;
  const int64_t read = SettingUtil::GetFriendChatMessageTime(uid);
  return std::ranges::any_of(conversation->second, [&](const auto& line) {
    return !line->IsSelfPlayer() && line->Message->sendtime() > read;
  });
}

void FriendManager::MarkRead(int64_t uid) {
  // Leaves the setting untouched when nothing is unread, so a conversation can be marked at each
  // redraw without writing.
  if (!HasNewMessage(uid)) return;
  // The server's clock may be a little ahead of what the game thinks it is.
  int64_t read = TimeUtils::GetServerTimeMS();
  for (const auto& line : Conversation(uid)) read = std::max(read, line->Message->sendtime());
  SettingUtil::SetFriendChatMessageTime(uid, read);
}

void FriendManager::OnInitChatMessage(const Messages<::ChatMessage>& messages) {
  const bool isFirstLogin = !std::exchange(m_HasLoggedIn, true);
  // A copy that is used up while matching: each told message strikes out at most one known line.
  // With "Hi" known once and told twice, the first is skipped and the second is added, which a
  // plain search in the live list would miss.
  std::map<int64_t, ChatLines> known = m_ChatMessageDatas;
  for (const ::ChatMessage& message : messages) {
    if (message.type() == GUILD_CHAT) continue;  // belongs to the ChatManager
    auto told = std::make_shared<const ChatData>(message);
    const int64_t other = OtherPartyOf(*told);
    if (Take(known[other], *told)) continue;
    ChatLines& lines = m_ChatMessageDatas[other];
    // Inserts by time, behind lines of the same time, so messages missed while away fall between
    // those already there.
    lines.insert(std::ranges::upper_bound(lines, message.sendtime(), {},
                                          [](const auto& line) { return line->Message->sendtime(); }),
                 told);
    // On a later login, an own message that isn't known yet is one whose answer is still due;
    // OnSent finds it here and doesn't add it again. On the first login such messages are just
    // history.
    if (!isFirstLogin && told->IsSelfPlayer()) m_Unanswered.push_back(told);
  }
}

void FriendManager::OnPushChatMessage(const Messages<::ChatMessage>& messages) {
  for (const ::ChatMessage& message : messages) {
    if (message.type() != PRIVATE_CHAT) continue;
    auto line = std::make_shared<const ChatData>(message);
    const int64_t other = OtherPartyOf(*line);
    ChatLines& lines = m_ChatMessageDatas[other];
    // The login may have told it already.
    if (std::ranges::any_of(lines, [&](const auto& known) { return *known->Message == message; })) continue;
    lines.push_back(line);
    if (const auto speaker = FindIn(m_FriendsList, other); speaker != m_FriendsList.end()) {
      // The entries are shared and const, so a changed copy takes the place of the old one;
      // whoever still holds the old pointer keeps its earlier state.
      auto awake = std::make_shared<::FriendsInfo>(**speaker);
      awake->set_isonline(true);
      *speaker = awake;
    }
    OnSortFriendList(other);
  }
}

void FriendManager::OnSent(int64_t uid, const std::string& content) {
  ::ChatMessage message;
  message.set_type(PRIVATE_CHAT);
  message.set_senduid(PlayerData::Get().Uuid);
  message.set_touid(uid);
  message.set_content(content);
  message.set_sendtime(TimeUtils::GetServerTimeMS());
  auto line = std::make_shared<const ChatData>(message);
  if (!Take(m_Unanswered, *line)) m_ChatMessageDatas[uid].push_back(line);
  OnSortFriendList(uid);
}

// --- Friends ---

void FriendManager::OnInitFriendList(const ::FriendInfoResponse& all) {
  const auto earlier = std::exchange(m_FriendsList, {});
  m_ApplyRecordList.clear();
  for (const ::FriendsInfo& info : all.info()) m_FriendsList.push_back(std::make_shared<::FriendsInfo>(info));
  for (const ::FriendsApplyRecord& record : all.record())
    m_ApplyRecordList.push_back(std::make_shared<::FriendsApplyRecord>(record));
  // Friends keep their order, in which the one who spoke last stands in front; new ones come last.
  std::ranges::stable_sort(m_FriendsList, {}, [&earlier](const Friend& one) {
    // The sort key is the place in the earlier list, and a newcomer gets its size. With B, A
    // before and A, N, B told, the keys are 1, 2, 0 and the result is B, A, N.
    return FindIn(earlier, one->uid()) - earlier.begin();
  });
  OnSortFriendList();
}

void FriendManager::OnSortFriendList(int64_t uid) {
  auto isPinned = [](const Friend& one) { return SettingUtil::GetUpFriendsChat(one->uid()); };
  // The first partition returns the unpinned rest, and the second works on that alone, so a pinned
  // speaker stays where he is. With P pinned and C speaking, P, A, B, C becomes P, C, A, B; the
  // default uid of 0 leaves the rest in order.
  const auto others = std::ranges::stable_partition(m_FriendsList, isPinned);
  std::ranges::stable_partition(others, [uid](const Friend& one) { return one->uid() == uid; });
}

void FriendManager::Pin(int64_t uid, bool isPinned) {
  SettingUtil::SetUpFriendsChat(uid, isPinned);
  OnSortFriendList();
}

void FriendManager::OnPushFriendApply(const ::FriendsApplyRecord& record) {
  if (FindIn(m_ApplyRecordList, record.uid()) != m_ApplyRecordList.end()) return;
  m_ApplyRecordList.push_back(std::make_shared<::FriendsApplyRecord>(record));
  SettingUtil::SetNewFriends(true);
}

void FriendManager::OnPushFriendAccept(const ::FriendsInfo& info) {
  OnRemoveFriendsApplyRecordInfo(info.uid());  // both may have asked
  // The reply to an acceptance and a push can both name him, so he is added once.
  if (!FindFriend(info.uid())) m_FriendsList.push_back(std::make_shared<::FriendsInfo>(info));
}

void FriendManager::OnPushFriendDelete(int64_t uid) {
  std::erase_if(m_FriendsList, [uid](const Friend& one) { return one->uid() == uid; });
}

void FriendManager::OnRemoveFriendsApplyRecordInfo(int64_t uid) {
  std::erase_if(m_ApplyRecordList, [uid](const Application& one) { return one->uid() == uid; });
}

namespace {

const FriendManager& Friends() {
  return PlayerData::Get().Record<FriendManager>();
}

const RedPointCondition applications(RedPointFunctionBranch::IsHasNewApplyFriend,
                                     [] { return SettingUtil::GetNewFriends(); });
const RedPointCondition messages(RedPointFunctionBranch::IsHasNewChatMessage, [] {
  return std::ranges::any_of(Friends().FriendsList(),
                             [](const auto& one) { return Friends().HasNewMessage(one->uid()); });
});
const RedPointCondition messagesOfOne(RedPointFunctionBranch::IsHasNewChatMessageByUid,
                                      [](int64_t uid) { return Friends().HasNewMessage(uid); });

}  // namespace

}  // namespace game
