#pragma once

#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

enum class LocKey : int;

// What a tap does: close the bubble, nothing, or reach what lies behind it.
ENUM(TextBubbleClickMode, Close, Ignore, NonBlocking);

// Says something to the player: GlassPaneManager::ShowOnScreenText.
class TextBubble final : public engine::Component {
 public:
  enum class Align { Center, Top, Bottom };

  engine::Ref<engine::ui::Widget> Background;
  engine::Ref<engine::ui::Label> TextLabel;
  // Shown once a tap closes the bubble.
  engine::Ref<engine::SceneObject> ContinueButton;
  engine::Ref<engine::SceneObject> TapTarget;
  // From the edge of the window.
  int TopAlignBuffer = 80, BottomAlignBuffer = 80;
  FIELDS(Component, Background, TextLabel, ContinueButton, TapTarget, TopAlignBuffer, BottomAlignBuffer)

  // For so many seconds of real time at least.
  void Init(LocKey text, Align align, TextBubbleClickMode clickMode, float minShowTime);
  // False when it lets taps through.
  bool TakesTaps() const;
  void OnTap();
  METHODS(Component, OnTap)

  void OnUpdate() override;

 private:
  bool MayClose() const;

  TextBubbleClickMode m_ClickMode{};
  double m_MayCloseAt = 0;
};

// Until the bubble has gone.
class WaitForTextBubble final : public engine::Wait {
 public:
  explicit WaitForTextBubble(engine::Ref<game::TextBubble> bubble) : TextBubble(std::move(bubble)) {}
  bool KeepWaiting() override { return TextBubble; }
  void CloseBubble();

  const engine::Ref<game::TextBubble> TextBubble;
};

}  // namespace game
