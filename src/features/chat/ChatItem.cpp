/*
 * Lays out one chat line: who speaks, the words in a bubble fitted to them, and the time. SetData
 * fills in all three first and then calls Arrange, which measures the printed text and leaves the
 * line's height in m_Height. ChatList reads that height to place the next line, so SetData must
 * come before GetCellHeight.
 */
#include "features/chat/ChatItem.h"

#include "chat.pb.h"
#include "engine/core/Class.h"
#include "engine/scene/Style.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chat/ChatManager.h"
#include "features/chat/NoticeText.h"
#include "features/friends/FriendManager.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "friends.pb.h"
#include "model/PlayerData.h"
#include "ui/DateText.h"
#include "ui/PlayerIconCell.h"

namespace game {

void ChatItem::SetData(const ChatData& line) {
  ShowSpeaker(line);
  ShowText(line);
  When->SetText(TimeText(line.Message->sendtime()));
  const bool isNamed = line.Message->type() != PRIVATE_CHAT;
  Arrange(line.IsSelfPlayer(), isNamed);
}

void ChatItem::ShowSpeaker(const ChatData& line) {
  constexpr int noLevel = 999;
  const ::ChatMessage& message = *line.Message;
  // Private messages lack the speaker's face and level: they come from the list of friends.
  if (message.type() == PRIVATE_CHAT) {
    PlayerData& player = PlayerData::Get();
    const auto other = player.Record<FriendManager>().FindFriend(message.senduid());
    if (line.IsSelfPlayer())
      Speaker->SetData(player.PlayerIcon, player.Record<PlayerAvatarFrames>().AvatarFrameId, 0);
    else if (other)
      Speaker->SetData(other->icon(), other->avatarframeid(), other->uid());
    // Arrange leaves no room for a name in private messages.
    Speaker->SetNameAndLevel("", noLevel);
  } else {
    Speaker->SetData(message.playericon(), message.playericonframe(), message.senduid());
    const bool isCrier = message.type() == SYSTEM_CHAT;
    Speaker->SetNameAndLevel(
        isCrier ? engine::Language::Text("UI/Chat/SysytemAssistant") : message.playername(),
        message.playerlevel());
  }
}

void ChatItem::ShowText(const ChatData& line) {
  if (line.Message->type() == SYSTEM_CHAT) return ShowNotice(*Content, line.NoticeProtoID, line.NoticeParam);
  Content->SetTerm("");
  Content->Get<engine::ui::Label>()->SetText(line.Message->content());
}

void ChatItem::Arrange(bool isOwn, bool isNamed) {
  constexpr float face = 478, edge = 414;             // from the middle, on the speaker's side
  constexpr float nameHeight = 40, lineHeight = 84;   // of one line of text
  constexpr float aside = 30, above = 23, tail = 36;  // between the text and the bubble, and below that
  const float side = isOwn ? 1 : -1;
  const float top = isNamed ? nameHeight : 0;
  const engine::Vector2 text = Content->Get<engine::ui::Label>()->PrintedSize();
  // A text of 300 by 40 gets a bubble of 360 by 86; a tiny one still gets 168 by 84.
  const float width = std::max(text.x + 2 * aside, 2 * lineHeight);
  const float height = std::max(text.y + 2 * above, lineHeight);
  const float middle = -top - height / 2;

  Bubble->SetSpriteName(isOwn ? "speech-bubble-own" : "speech-bubble");
  Bubble->SetSize(width, height);
  Bubble->Host()->SetLocalPosition({side * (edge - width / 2), middle, 0});
  // With a width of 360 the own bubble spans 54 to 414 and its text begins at 84; another's spans
  // -414 to -54 and its text begins at -384.
  Content->Host()->SetLocalPosition({(isOwn ? edge - width : -edge) + aside, middle, 0});
  When->SetPivot({isOwn ? 1.f : 0.f, 0.5f});
  constexpr float gap = 18;
  When->Host()->SetLocalPosition({side * (edge - width - gap), middle, 0});
  // Level with the first line of text, not with the middle of the bubble, so the face stays at the
  // top when the text is long.
  Speaker->Host()->SetLocalPosition({side * face, -top - lineHeight / 2, 0});
  engine::ui::Label& name = *Speaker->NameLabel;
  // Needs no reset for others, as ChatList makes a new item for each line.
  if (isOwn) name.SetColor(*engine::Style::FindColor("Gold"));
  name.SetPivot({isOwn ? 1.f : 0.f, 0.5f});
  // Counted from the speaker: with a name the face stands at -82, so 62 above it is -20, the
  // middle of the 40 kept for the name.
  name.Host()->SetLocalPosition({side * (edge - face), (lineHeight + nameHeight) / 2, 0});
  m_Height = top + height + tail;
}

REGISTER(ChatItem)

}  // namespace game
