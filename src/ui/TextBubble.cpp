/*
 * Places a text on the screen and lets a tap destroy it once mode and time allow. Init sets both,
 * OnUpdate shows the button when the time is up, and OnTap asks the same MayClose.
 * WaitForTextBubble ends when its reference to the bubble is empty.
 */
#include "ui/TextBubble.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/ui/DesignArea.h"
#include "engine/ui/Label.h"
#include "engine/ui/TouchRouter.h"
#include "startup/GameManager.h"

namespace game {

void TextBubble::Init(LocKey text, Align align, TextBubbleClickMode clickMode, float minShowTime) {
  TextLabel->SetText(GameManager::GetText(text));
  m_ClickMode = clickMode;
  m_MayCloseAt = engine::Clock::RealTime() + minShowTime;
  ContinueButton->SetActive(MayClose());
  TapTarget->SetActive(clickMode != TextBubbleClickMode::NonBlocking);
  // From the middle to where the bubble touches the edge: a window of 1080 and a bubble of 200
  // give 440, less 80 makes 360. Center leaves the position alone.
  float way = (engine::ui::DesignArea::WindowSize().y - Background->Height()) / 2;
  if (align == Align::Top) Host()->SetLocalPosition({0, way - TopAlignBuffer, 0});
  if (align == Align::Bottom) Host()->SetLocalPosition({0, BottomAlignBuffer - way, 0});
}

bool TextBubble::MayClose() const {
  // In the other two modes no tap closes it, however long it has stood.
  return m_ClickMode == TextBubbleClickMode::Close && engine::Clock::RealTime() >= m_MayCloseAt;
}

bool TextBubble::TakesTaps() const {
  return m_ClickMode != TextBubbleClickMode::NonBlocking;
}

void TextBubble::OnTap() {
  if (!MayClose()) return;
  engine::ui::TouchRouter::Get().IgnoreSecondTap();
  Destroy(Host());
}

void TextBubble::OnUpdate() {
  ContinueButton->SetActive(MayClose());
}

void WaitForTextBubble::CloseBubble() {
  if (TextBubble) Destroy(TextBubble->Host());
}

REGISTER(TextBubble)

}  // namespace game
