#pragma once

#include <map>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class FriendsInfo;

namespace game {

class ChatList;
class PlayerIconCell;
class TabStrip;

// The tabs of the window.
enum class FriendBtnType { Friend = 1, AddFriend, FriendHelp, GuildChat, SystemChat };

// The house in which the player's friends live, and what is said: among friends, in the guild, and by the
// town crier. Whoever wants to be friends rings at the door.
class FriendsMainDialog final : public AbstractDialog {
 public:
  void OnInit() { Open(FriendBtnType::Friend); }
  void OnShowGuildChat() { Open(FriendBtnType::GuildChat); }

  // Shows what he and the player have written.
  void OnFriendCellClick(int64_t uid);

  engine::Ref<TabStrip> Tabs;
  // One of them shows, by the tab; and what stands in front of the house meanwhile.
  engine::Ref<engine::SceneObject> PrivatePage, FindPage, GuildPage, NewsPage;
  engine::Ref<engine::SceneObject> Rows, Windows, Door, Crier;
  // The house.
  engine::Ref<engine::Localizer> FriendCount;
  engine::Ref<engine::ui::Grid> FriendRows, FriendWindows;
  engine::Ref<engine::SceneObject> FriendRow, FriendWindow;
  engine::Ref<engine::SceneObject> Guest;
  engine::Ref<engine::ui::Sprite> GuestFace;
  // The conversations.
  engine::Ref<engine::SceneObject> Nobody, Conversation;
  engine::Ref<PlayerIconCell> CurPlayer;
  engine::Ref<engine::Localizer> CurState, PinText;
  engine::Ref<ChatList> PrivateLines, GuildLines, NewsLines;
  engine::Ref<engine::SceneObject> Write;
  engine::Ref<engine::ui::TextInput> Input;
  // Finding friends.
  engine::Ref<engine::ui::TextInput> Search;
  engine::Ref<engine::ui::Grid> Applications, Recommended;
  engine::Ref<engine::SceneObject> ApplicationRow, RecommendedRow, NoApplications;
  engine::Ref<engine::Localizer> NobodyFound;
  FIELDS(AbstractDialog, Tabs, PrivatePage, FindPage, GuildPage, NewsPage, Rows, Windows, Door, Crier,
         FriendCount, FriendRows, FriendWindows, FriendRow, FriendWindow, Guest, GuestFace, Nobody,
         Conversation, CurPlayer, CurState, PinText, PrivateLines, GuildLines, NewsLines, Write, Input,
         Search, Applications, Recommended, ApplicationRow, RecommendedRow, NoApplications, NobodyFound)

  void OnTab(int type);
  void OnFind();
  void OnDelete();
  void OnPin();
  void OnSend();
  void OnSearch();
  void OnSetRecommendFriendInfo();
  METHODS(AbstractDialog, OnTab, OnFind, OnDelete, OnPin, OnSend, OnSearch, OnSetRecommendFriendInfo)

  void OnStart() override;
  void OnEnable() override;
  void Refresh() override;

 private:
  void Open(FriendBtnType type);
  void ShowHouse();
  void ShowConversation();
  void ShowApplications();
  // To whom the player writes: a friend, or 0 for the guild. What he has begun to write to others waits.
  void WriteTo(int64_t uid);
  void PutBack(const std::string& content, int64_t uid);
  void ShowStrangers(const std::vector<::FriendsInfo>& players, const char* ifNobody);

  FriendBtnType m_CurType = FriendBtnType::Friend;
  int64_t m_CurFriend = 0;
  int64_t m_Addressee = 0;
  std::map<int64_t, std::string> m_Drafts;
};

}  // namespace game
