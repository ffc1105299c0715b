/*
 * Shows a tooltip beside its object after a held press or a tap, and removes it again. OnPress
 * starts a routine that waits PopUpDelay, while OnClick shows at once; both end in ShowFor, which
 * keeps the tooltip, its touch and the place of that touch. OnUpdate compares the touch with these
 * values. A release, a long drag, the next touch and disabling end in DestroyToolTip.
 */
#include "ui/ToolTipHandler.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/draw/Camera.h"
#include "engine/text/Language.h"
#include "engine/ui/UICamera.h"
#include "engine/ui/Widget.h"
#include "foundation/ScreenUtils.h"
#include "ui/GlassPaneManager.h"
#include "ui/TooltipWidget.h"

namespace game {

using engine::Vector3;

namespace {

// In pixels. A finger that holds trembles a little.
constexpr float DragDistanceBeforeDestroy = 100;

}  // namespace

std::string ToolTipHandler::WhereItemIsFrom(int itemId) {
  std::string term = engine::Format("ItemFrom/{0}", itemId);
  return engine::Language::FindText(term) ? term : "";
}

void ToolTipHandler::SetParam(const std::string& name, const std::string& value) {
  // Drops an earlier value of this name first, so that each name stands in the list once.
  std::erase_if(m_Parameters, [&](const auto& parameter) { return parameter.Name == name; });
  m_Parameters.push_back({name, value});
}

void ToolTipHandler::OnPress(bool isPressed) {
  // Runs for press and release alike: a release before PopUpDelay stops the waiting routine, a
  // later one removes the tooltip.
  DestroyToolTip();
  if (isPressed) m_Waiting = StartRoutine(ShowLater(engine::ui::TouchRouter::Get().Current()));
}

void ToolTipHandler::OnClick() {
  if (IsForTaps) ShowFor(engine::ui::TouchRouter::Get().Current());
}

engine::Routine ToolTipHandler::ShowLater(engine::Pin<engine::ui::TouchRecord> touch) {
  co_await engine::RealSeconds(PopUpDelay);  // also while a battle waits
  ShowFor(touch);
  // If there was nothing to show, the touch can still click.
  if (m_ToolTip && touch) touch->CanClick = false;  // he wanted to know, not to use it
}

void ToolTipHandler::ShowFor(const engine::Pin<engine::ui::TouchRecord>& touch) {
  m_ToolTip = Show(PositionOnScreen());
  m_Touch = touch;
  if (touch) m_TouchedAt = touch->Position;
}

TooltipWidget* ToolTipHandler::Show(Vector3 position) {
  GlassPaneManager* pane = GlassPaneManager::Instance();
  auto* screen = IsConstantText ? nullptr : Host()->FindInParents<IHaveToolTip>();
  if (screen) ToolTipKeyText = screen->GetToolTipContent(Host());
  TooltipWidget* tooltip = nullptr;
  // Rewards win over a title, a title over plain text; with none of them the result is null. The
  // parameters reach plain text alone.
  if (!m_Rewards.empty())
    tooltip = pane->ShowRewardToolTip(m_Rewards, position);
  else if (!ToolTipKeyTitle.empty())
    tooltip = pane->ShowTitleAndTextTooltip(ToolTipKeyTitle, ToolTipKeyText, position);
  else if (!ToolTipKeyText.empty())
    tooltip = pane->ShowTextTooltip(ToolTipKeyText, position, m_Parameters);
  // Beside the object, not over it.
  auto* widget = Find<engine::ui::Widget>();
  // The height goes over in world units: 80 at a scale of 0.01 is 0.8.
  if (tooltip && widget) tooltip->PointAt(position, widget->Height() * Host()->WorldScale().y);
  return tooltip;
}

Vector3 ToolTipHandler::PositionOnScreen() const {
  Vector3 position = Host()->Position();
  const engine::Camera* eye = UseWorldCoordinate ? ScreenUtils::ParallaxCamera() : nullptr;
  auto* pane = engine::ui::UICamera::ForLayer(GlassPaneManager::Instance()->Host()->Layer());
  // The viewport is what both cameras share, so the place passes through it. The offset is added
  // afterwards, in the pane's space.
  if (eye && pane) position = pane->Camera()->ViewportToWorld(eye->WorldToViewport(position));
  return position + Vector3(PositionOffset, 0);
}

void ToolTipHandler::OnUpdate() {
  if (!m_ToolTip || !m_Touch) return;
  const bool isNextTouch = IsForTaps && engine::ui::TouchRouter::Get().Current() != m_Touch;
  if (isNextTouch || glm::distance(m_Touch->Position, m_TouchedAt) > DragDistanceBeforeDestroy)
    DestroyToolTip();
}

void ToolTipHandler::DestroyToolTip() {
  StopRoutine(m_Waiting);
  if (m_ToolTip) Destroy(m_ToolTip->Host());
}

REGISTER(ToolTipHandler)

}  // namespace game
