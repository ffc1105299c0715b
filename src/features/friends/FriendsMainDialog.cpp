/*
 * Shows the friends dialog: the house with the list of friends, a page that depends on the tab,
 * and the sending of messages and friend requests. Refresh redraws house and page from m_CurType,
 * m_CurFriend and the managers, so most actions change that state or send a command. The commands'
 * own handlers update the FriendManager, and the callbacks given here add tips or show the players
 * found. One text box serves private and guild chat, so WriteTo must run when a page is shown
 * whose text goes to somebody else.
 */
#include "features/friends/FriendsMainDialog.h"

#include "chat.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/TouchRouter.h"
#include "features/chat/ChatCommands.h"
#include "features/chat/ChatList.h"
#include "features/friends/FriendCommands.h"
#include "features/friends/FriendManager.h"
#include "features/guild/GuildManager.h"
#include "features/profile/PlayerIconPrototype.h"
#include "friends.pb.h"
#include "guildModel.pb.h"
#include "model/PlayerData.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/PlayerIconCell.h"
#include "ui/RedPointSystem.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

FriendManager& Friends() {
  return PlayerData::Get().Record<FriendManager>();
}

// The window of a friend: lit, with his face, while he is online.
void ShowWindow(engine::ui::Sprite& window, engine::ui::Sprite& face, const ::FriendsInfo& info) {
  window.SetSpriteName(info.isonline() ? "window-awake" : "window-asleep");
  face.Host()->SetActive(info.isonline());
  face.SetSpriteName(PlayerIconDatas[info.icon()].Icon);
}

// A friend in the list, which is drawn as a house with one floor for each.
class FriendMainFriendListCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Window, Face;
  engine::Ref<engine::ui::Label> PlayerName, Level;
  engine::Ref<engine::Localizer> State;
  engine::Ref<engine::SceneObject> Chosen;
  engine::Ref<RedPointNode> NewMessage;
  FIELDS(Component, Window, Face, PlayerName, Level, State, Chosen, NewMessage)

  void OnInit(const ::FriendsInfo& info, bool isChosen) {
    m_Uid = info.uid();
    ShowWindow(*Window, *Face, info);
    PlayerName->SetText(info.name());
    Level->SetText(engine::ToText(info.level()));
    State->SetTerm(info.isonline() ? "Friend/OnLine" : "Friend/OffLine");
    Chosen->SetActive(isChosen);
    NewMessage->SetInstanceId(m_Uid);
  }

  void OnClick() { Host()->FindInParents<FriendsMainDialog>()->OnFriendCellClick(m_Uid); }
  METHODS(Component, OnClick)

 private:
  int64_t m_Uid = 0;
};

REGISTER(FriendMainFriendListCell)

// Somebody has left a list, and the next one has moved up to where the player's finger is.
void TellGone(const char* term) {
  engine::ui::TouchRouter::Get().IgnoreSecondTap();
  TipDialog::Show(term);
}

// Somebody who is no friend yet.
template <class Info>
class StrangerCell : public engine::Component {
 public:
  engine::Ref<PlayerIconCell> Player;
  FIELDS(Component, Player)

  void OnInit(const Info& info) {
    // A full copy, so that a request can be built later even if the list this came from has
    // changed.
    m_Info = info;
    Player->SetData(info.icon(), info.avatarframeid(), info.uid());
    Player->SetAccount(info.aid(), info.sid());
    Player->SetNameAndLevel(info.name(), info.level());
  }

 protected:
  template <class Request>
  Request About() const {
    Request request;
    request.set_uid(m_Info.uid());
    // Fills in aid and sid where the request type has them; for the others this block isn't
    // compiled, so one function serves them all.
    if constexpr (requires { request.set_aid(0); }) {
      request.set_aid(m_Info.aid());
      request.set_sid(m_Info.sid());
    }
    return request;
  }

 private:
  Info m_Info;
};

class FriendMainAppleFriendCell final : public StrangerCell<::FriendsApplyRecord> {
 public:
  void OnAgree() {
    // The callback touches nothing of this cell and so needs no owner. The application itself
    // leaves the list through the command's own handler.
    FriendsAcceptCommand.Send(About<FriendsAcceptRequest>(),
                              {engine::Nobody, [](const auto&) { TellGone("Friend/FriendsAgreeSuccess"); }});
  }
  void OnRefuse() {
    FriendsRefusedCommand.Send(About<FriendsRefusedRequest>(),
                               {engine::Nobody, [] { TellGone("Friend/FriendsRefuseSuccess"); }});
  }
  METHODS(StrangerCell, OnAgree, OnRefuse)
};

REGISTER(FriendMainAppleFriendCell)

class FriendMainRecommendFriendCell final : public StrangerCell<::FriendsInfo> {
 public:
  engine::Ref<engine::SceneObject> Add;  // until he is asked
  FIELDS(StrangerCell, Add)

  void OnInit(const ::FriendsInfo& info) {
    StrangerCell::OnInit(info);
    // A cell that has served for somebody already asked has its button hidden by OnAdd, so it is
    // shown again here.
    Add->SetActive(true);
  }
  void OnAdd() {
    // Bound to this cell, as the callback uses Add. The button goes when the answer is there, so
    // after a failed request it can be pressed again.
    FriendsApplyCommand.Send(About<FriendsApplyRequest>(), {this, [this] {
                                                              Add->SetActive(false);
                                                              TipDialog::Show("Friend/FriendsApplySuccess");
                                                            }});
  }
  METHODS(StrangerCell, OnAdd)
};

REGISTER(FriendMainRecommendFriendCell)

const FeatureDoor door("Friend", [] { DialogManager::PopDialog<FriendsMainDialog>()->OnInit(); });

}  // namespace

void FriendsMainDialog::OnStart() {
  Input->CharacterLimit = LongestChatMessage;
  Input->OnSubmit += {this, [this] {
                        Input->SetFocus(true);  // he may have more to say
                        OnSend();
                      }};
  Search->OnSubmit += engine::Bind<&FriendsMainDialog::OnSearch>(this);
}

void FriendsMainDialog::OnEnable() {
  AbstractDialog::OnEnable();
  Input->Placeholder = engine::Language::Text("Chat/Placeholder");
  Search->Placeholder = engine::Language::Text("Friends/Search");
}

void FriendsMainDialog::Open(FriendBtnType type) {
  GetAllFriendInfoCommand.Fetch();  // who is awake now
  OnSetRecommendFriendInfo();
  // Set before the tab is chosen, because OnTab falls back on m_CurType and Refresh reads it.
  m_CurType = type;
  Tabs->Choose(static_cast<int>(type));
  RefreshSoon();
}

void FriendsMainDialog::OnTab(int type) {
  if (type == static_cast<int>(FriendBtnType::FriendHelp)) {
    TipDialog::Show("Friend/ComingSoon");
    // m_CurType hasn't changed yet, so this leads back to the tab that was open before.
    return Tabs->Choose(static_cast<int>(m_CurType));
  }
  m_CurType = static_cast<FriendBtnType>(type);
  Refresh();
}

void FriendsMainDialog::OnFind() {
  Tabs->Choose(static_cast<int>(FriendBtnType::AddFriend));
}

void FriendsMainDialog::Refresh() {
  const bool isAtHome = m_CurType == FriendBtnType::Friend || m_CurType == FriendBtnType::GuildChat;
  PrivatePage->SetActive(m_CurType == FriendBtnType::Friend);
  FindPage->SetActive(m_CurType == FriendBtnType::AddFriend);
  GuildPage->SetActive(m_CurType == FriendBtnType::GuildChat);
  NewsPage->SetActive(m_CurType == FriendBtnType::SystemChat);
  Rows->SetActive(isAtHome);
  Windows->SetActive(!isAtHome);
  Door->SetActive(m_CurType == FriendBtnType::AddFriend);
  Crier->SetActive(m_CurType == FriendBtnType::SystemChat);

  const auto& friends = Friends().FriendsList();
  // Repairs the choice when the friend is gone or none was made: the first of the list takes his
  // place, or 0 when the list is empty. The rest of the method relies on m_CurFriend being a
  // present friend or 0.
  if (!Friends().FindFriend(m_CurFriend)) m_CurFriend = friends.empty() ? 0 : friends.front()->uid();
  ChatManager& chat = PlayerData::Get().Record<ChatManager>();
  switch (m_CurType) {
    case FriendBtnType::Friend:
      ShowConversation();
      break;
    case FriendBtnType::AddFriend:
      ShowApplications();
      break;
    case FriendBtnType::GuildChat:
      // Puts the private draft aside before the guild's lines appear; otherwise the text would
      // still be addressed to the friend.
      WriteTo(0);
      GuildLines->Nobody->SetTerm(GuildManager::Get().IsJoinGuild() ? "Chat/Empty" : "Error/172");
      GuildLines->Show(chat.AllChatData(GUILD_CHAT));
      break;
    case FriendBtnType::SystemChat:
      NewsLines->Show(chat.AllChatData(SYSTEM_CHAT));
      break;
    case FriendBtnType::FriendHelp:
      break;
  }
  Write->SetActive(m_CurType == FriendBtnType::GuildChat ||
                   (m_CurType == FriendBtnType::Friend && m_CurFriend != 0));
  ShowHouse();
}

void FriendsMainDialog::ShowHouse() {
  const auto& friends = Friends().FriendsList();
  FriendCount->SetParameter("Value",
                            engine::Format("{0}/{1}", std::ssize(friends), FriendManager::MostFriends()));
  const int64_t chosen = m_CurType == FriendBtnType::Friend ? m_CurFriend : 0;
  FriendRows->Show(friends, FriendRow, [&](FriendMainFriendListCell& cell, const auto& info) {
    cell.OnInit(*info, info->uid() == chosen);
  });

  // The small house beside a conversation shows the windows of the first six friends.
  constexpr size_t windows = 6;
  // The minimum keeps the range inside a shorter list; the resize then fills up with one shared
  // empty entry, whose isonline is false. Two friends give two windows of their own and four dark
  // ones, nine friends give the first six.
  std::vector<FriendManager::Friend> seen(friends.begin(),
                                          friends.begin() + std::min(windows, friends.size()));
  seen.resize(windows, std::make_shared<::FriendsInfo>());
  FriendWindows->Show(seen, FriendWindow, [](engine::SceneObject& window, const auto& info) {
    ShowWindow(*window.Get<engine::ui::Sprite>(), *window.Find("Face")->Get<engine::ui::Sprite>(), *info);
  });
}

void FriendsMainDialog::ShowConversation() {
  const FriendManager::Friend info = Friends().FindFriend(m_CurFriend);
  Nobody->SetActive(!info);
  Conversation->SetActive(info != nullptr);
  // Returns before WriteTo, so without a friend the box keeps its addressee and text; Refresh
  // hides it then.
  if (!info) return;
  WriteTo(m_CurFriend);
  CurPlayer->SetData(info->icon(), info->avatarframeid(), info->uid());
  CurPlayer->SetNameAndLevel(info->name(), info->level());
  CurState->SetTerm(info->isonline() ? "Friend/OnLine" : "Friend/OffLine");
  PinText->SetTerm(SettingUtil::GetUpFriendsChat(m_CurFriend) ? "Friend/UnUpFriends" : "Friend/UpFriends");
  PrivateLines->Show(Friends().Conversation(m_CurFriend));
  // Runs at each redraw while the conversation is open, so a line that has just been shown doesn't
  // stay unread.
  Friends().MarkRead(m_CurFriend);
}

void FriendsMainDialog::ShowApplications() {
  const auto& applications = Friends().ApplyRecordList();
  NoApplications->SetActive(applications.empty());
  Applications->Show(applications, ApplicationRow,
                     [](FriendMainAppleFriendCell& cell, const auto& record) { cell.OnInit(*record); });
  Guest->SetActive(!applications.empty());
  // front() needs a list that isn't empty; the guest at the door has the face of the first
  // applicant.
  if (!applications.empty()) GuestFace->SetSpriteName(PlayerIconDatas[applications.front()->icon()].Icon);
  // Seeing the list puts out its red point, and the check spares a write when it is out already.
  if (SettingUtil::GetNewFriends()) SettingUtil::SetNewFriends(false);
}

// --- Writing ---

void FriendsMainDialog::WriteTo(int64_t uid) {
  // While somebody is addressed, the box holds his text and his entry in m_Drafts may be out of
  // date; the two are exchanged when the addressee changes. With "A secret" begun to a friend,
  // going to the guild stores it under his uid and shows the guild's draft, empty at first.
  if (uid == m_Addressee) return;
  m_Drafts[m_Addressee] = Input->Value();
  m_Addressee = uid;
  Input->SetValue(m_Drafts[uid]);
}

void FriendsMainDialog::OnSend() {
  const std::string content = engine::Trim(Input->Value());
  if (content.empty()) return;
  ::SendChatMessageRequest request;
  request.set_chattype(m_Addressee == 0 ? GUILD_CHAT : PRIVATE_CHAT);
  request.set_targetuid(m_Addressee);
  request.set_content(content);
  // Emptied before the answer comes, so the player can go on and a second submit doesn't send the
  // same text twice. If the sending fails, PutBack restores it.
  Input->SetValue("");
  // Captures the addressee by value, since m_Addressee may be another by the time the failure is
  // known.
  SendChatMessageCommand.Send(request)->CallOnFailure(
      {this, [this, content, uid = m_Addressee] { PutBack(content, uid); }});
}

// What has not arrived stands in the box again, unless he has begun something else.
void FriendsMainDialog::PutBack(const std::string& content, int64_t uid) {
  if (uid != m_Addressee) {
    // He isn't addressed now, so the text goes to his draft, and WriteTo brings it to the box when
    // the player returns.
    if (m_Drafts[uid].empty()) m_Drafts[uid] = content;
  } else if (Input->Value().empty()) {
    Input->SetValue(content);
  }
}

void FriendsMainDialog::OnFriendCellClick(int64_t uid) {
  m_CurFriend = uid;
  Tabs->Choose(static_cast<int>(FriendBtnType::Friend));
  // Another friend can be chosen on the tab that is already open, so the redraw doesn't rest on a
  // change of tab.
  Refresh();
}

void FriendsMainDialog::OnDelete() {
  const FriendManager::Friend info = Friends().FindFriend(m_CurFriend);
  // Nobody is chosen when the list is empty, or the friend was removed since the last redraw.
  if (!info) return;
  ::FriendsDeleteRequest request;
  request.set_uid(info->uid());
  request.set_aid(info->aid());
  request.set_sid(info->sid());
  FriendsDeleteCommand.Send(request, {engine::Nobody, [] { TellGone("Friend/DeleteFriendsSuccess"); }});
}

void FriendsMainDialog::OnPin() {
  Friends().Pin(m_CurFriend, !SettingUtil::GetUpFriendsChat(m_CurFriend));
}

// --- Finding ---

void FriendsMainDialog::OnSearch() {
  const auto number = engine::FindNumber<int64_t>(engine::Trim(Search->Value()));
  if (!number) return;
  ::FindFriendRequest request;
  request.set_aid(*number);
  FindFriendCommand.Send(request,
                         {this, [this](const ::FindFriendResponse& found) {
                            // Fills the same grid as the suggestions, so whichever answer comes
                            // last is the one shown.
                            ShowStrangers({found.info().begin(), found.info().end()}, "Friends/NobodyFound");
                          }});
}

void FriendsMainDialog::OnSetRecommendFriendInfo() {
  RandomFriendsCommand.Fetch({this, [this](const ::RandomFriendsResponse& some) {
                                ShowStrangers({some.info().begin(), some.info().end()}, "Friends/NobodyElse");
                              }});
}

void FriendsMainDialog::ShowStrangers(const std::vector<::FriendsInfo>& players, const char* ifNobody) {
  NobodyFound->Host()->SetActive(players.empty());
  NobodyFound->SetTerm(ifNobody);
  Recommended->Show(
      players, RecommendedRow,
      [](FriendMainRecommendFriendCell& cell, const ::FriendsInfo& info) { cell.OnInit(info); });
}

REGISTER(FriendsMainDialog)

}  // namespace game
