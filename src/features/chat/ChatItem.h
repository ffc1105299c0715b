#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class PlayerIconCell;
struct ChatData;

// What somebody says, in a bubble as large as his words, with his face beside it. What the player says
// himself stands on the other side.
class ChatItem final : public engine::Component {
 public:
  engine::Ref<PlayerIconCell> Speaker;
  engine::Ref<engine::ui::Sprite> Bubble;
  engine::Ref<engine::Localizer> Content;
  engine::Ref<engine::ui::Label> When;
  FIELDS(Component, Speaker, Bubble, Content, When)

  void SetData(const ChatData& line);
  // From its upper edge, where its object stands, to the next line.
  float GetCellHeight() const { return m_Height; }

 private:
  void ShowSpeaker(const ChatData& line);
  void ShowText(const ChatData& line);
  void Arrange(bool isOwn, bool isNamed);

  float m_Height = 0;
};

}  // namespace game
