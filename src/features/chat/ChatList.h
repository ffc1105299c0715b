#pragma once

#include "engine/scene/Component.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/chat/ChatManager.h"

namespace game {

// A line in a ChatList, as large as its words.
class ChatLine : public engine::Component {
 public:
  virtual void SetData(const ChatData& line) = 0;
  // From its upper edge, where its object stands, to the next line.
  virtual float GetCellHeight() const = 0;
};

// The lines of a chat below each other, the newest at the bottom, in the template Chat/List:
//   Lines->Show(player.Record<ChatManager>().AllChatData(GUILD_CHAT));
// Whoever has scrolled up stays there, and is told that there is more.
class ChatList final : public engine::Component {
 public:
  // May be called again at any time: what is new is added, and another chat begins with its end.
  void Show(const ChatLines& lines);

  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::ScrollBar> ScrollBar;
  engine::Ref<engine::SceneObject> Lines;  // below each other
  engine::Ref<engine::SceneObject> LineTemplate;
  engine::Ref<engine::SceneObject> NewBelow;
  engine::Ref<engine::Localizer> Nobody;  // while there is no line
  FIELDS(Component, View, ScrollBar, Lines, LineTemplate, NewBelow, Nobody)

  void ShowNewest();
  METHODS(Component, ShowNewest)

  void OnUpdate() override;

 private:
  void Clear();
  void Add(const ChatData& line);
  bool IsAtEnd() const;

  ChatLines m_Shown;
  float m_Height = 0;  // of all lines
};

}  // namespace game
