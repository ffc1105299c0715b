#pragma once

#include "features/chat/ChatList.h"

namespace game {

class PlayerIconCell;

// What somebody says, in a bubble as large as his words, with his face beside it. What the player says
// himself stands on the other side.
class ChatItem final : public ChatLine {
 public:
  engine::Ref<PlayerIconCell> Speaker;
  engine::Ref<engine::ui::Sprite> Bubble;
  engine::Ref<engine::Localizer> Content;
  engine::Ref<engine::ui::Label> When;
  FIELDS(ChatLine, Speaker, Bubble, Content, When)

  void SetData(const ChatData& line) override;
  float GetCellHeight() const override { return m_Height; }

 private:
  void ShowSpeaker(const ChatData& line);
  void ShowText(const ChatData& line);
  void Arrange(bool isOwn, bool isNamed);

  float m_Height = 0;
};

}  // namespace game
