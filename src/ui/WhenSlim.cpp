#include "ui/WhenSlim.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Root.h"
#include "engine/ui/Widget.h"

namespace game {

void WhenSlim::OnCreate() {
  engine::Screen::OnResized() += engine::Bind<&WhenSlim::Fit>(this);
  Fit();
}

void WhenSlim::Fit() {
  constexpr float leastWidth = 1700 / 1080.f;  // of a usual window, by its height
  const engine::Vector2 window = engine::ui::Root::ScreenSize();
  const bool isSlim = window.x < window.y * leastWidth;
  if (std::exchange(m_IsSlim, isSlim) == isSlim) return;
  const float way = isSlim ? 1 : -1;
  Host()->SetLocalScale(Host()->LocalScale() * (isSlim ? Scale : 1 / Scale));
  Host()->SetLocalPosition(Host()->LocalPosition() + engine::Vector3(Move * way, 0));
  if (auto* grid = Host()->Find<engine::ui::Grid>(); grid && ItemsInLine >= 0) {
    std::swap(grid->ItemsInLine, ItemsInLine);
    grid->Reposition();
  }
  auto* widget = Host()->Find<engine::ui::Widget>();
  if (!widget) return;
  for (auto* edge : {&widget->LeftEdge, &widget->RightEdge}) edge->Offset += Move.x * way;
  for (auto* edge : {&widget->BottomEdge, &widget->TopEdge}) edge->Offset += Move.y * way;
  widget->SetWidth(widget->Width() + Wider * way);
  widget->FollowEdges();
}

REGISTER(WhenSlim)

}  // namespace game
