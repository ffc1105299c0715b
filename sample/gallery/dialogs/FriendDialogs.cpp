#include "chat.pb.h"
#include "features/friends/FriendManager.h"
#include "features/friends/FriendsMainDialog.h"
#include "foundation/TimeUtils.h"
#include "friends.pb.h"
#include "gallery/DialogSample.h"
#include "gameNotice.pb.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

namespace {

constexpr int64_t FirstUid = 10'000'000'000'101;

template <class Info>
void Add(Info& info, int64_t number, const char* name, int icon, int level) {
  info.set_uid(FirstUid + number);
  info.set_name(name);
  info.set_icon(icon);
  info.set_avatarframeid(1 + icon % 3);
  info.set_level(level);
}

void FillFriends(FriendManager& friends) {
  FriendInfoResponse all;
  const char* names[] = {"Bram Oatley", "Tilda Pikestaff", "Wim Oarlock",
                         "Old Pim",     "Fenja Lamp",      "Sally Underbridge"};
  const int icons[] = {3, 2, 1, 3, 6, 4};
  for (int i = 0; i < 6; ++i) {
    Add(*all.add_info(), i, names[i], icons[i], 12 + i);
    all.mutable_info(i)->set_isonline(i != 3 && i != 4);
  }
  Add(*all.add_record(), 10, "Greta Puddle", 3, 8);
  Add(*all.add_record(), 11, "[FF0000]Barnaby[-] Plank", 5, 12);
  friends.OnInitFriendList(all);

  const int64_t own = PlayerData::Get().Uuid, bram = FirstUid;
  ChatMessagePush said;
  auto say = [&](int64_t from, int64_t to, const char* content) {
    ::ChatMessage& message = *said.add_chatmessage();
    message.set_type(PRIVATE_CHAT);
    message.set_senduid(from);
    message.set_touid(to);
    message.set_content(content);
    message.set_sendtime(TimeUtils::GetServerTimeMS() - 600'000 + said.chatmessage_size() * 1000);
  };
  say(FirstUid + 1, own, "Six o'clock. The oars.");
  say(bram, own, "A friend! Have you eaten?");
  say(own, bram, "Twice. Out of politeness.");
  say(bram, own,
      "Sit. There are two soups, and both are hot. One has moved, so I tied it down; the other one "
      "watches. https://soup.example.org [icon-gems]");
  say(own, bram, "שלום! 🍲🍲 مرحبا");
  friends.OnPushChatMessage(said.chatmessage());
}

void FillChat(ChatManager& chat) {
  if (!chat.AllChatData(GUILD_CHAT).empty()) return;
  auto say = [&](int64_t uid, const char* name, int icon, const char* content) {
    ::ChatMessage message;
    message.set_type(GUILD_CHAT);
    message.set_senduid(uid);
    message.set_playername(name);
    message.set_playericon(icon);
    message.set_playericonframe(2);
    message.set_playerlevel(16);
    message.set_content(content);
    message.set_sendtime(TimeUtils::GetServerTimeMS());
    chat.HandleNewChatMessage(message);
  };
  say(FirstUid + 1, "Tilda Pikestaff", 2, "The kettle is on. Whoever has gold, throw it in.");
  say(FirstUid, "Bram Oatley", 3, "Who has put the spoon into the airship?");
  say(PlayerData::Get().Uuid, "Mara Quickwater", 1, "It helps with the steering.");
  say(FirstUid + 3, "Old Pim", 3, "There once was a leader who never slept. One night she");
  chat.AddOneGvGSystemChat("Smoke over the mill. Somebody has cooked.", TimeUtils::GetServerTimeMS());

  auto call = [&](int id, std::vector<const char*> param) {
    GameNoticePush notice;
    notice.set_id(id);
    for (const char* value : param) notice.add_param(value);
    chat.HandleNewGameNotice(notice);
  };
  call(3, {"Tilda Pikestaff"});
  call(1, {"Sally Underbridge", "ingra_01", "3"});
  call(2, {"Greta Puddle", "1", "20"});
  call(6, {"oda_01", "4"});
}

}  // namespace

const DialogSample<FriendsMainDialog> friends([](FriendsMainDialog& dialog) {
  FillFriends(PlayerData::Get().Record<FriendManager>());
  FillChat(PlayerData::Get().Record<ChatManager>());
  dialog.RefreshSoon();
});

}  // namespace gallery
