/*
 * Measures the window in design pixels and scales this widget so that those pixels fill the height
 * available around it, at creation and whenever the screen is resized.
 */
#include "engine/ui/DesignArea.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Root.h"

namespace engine::ui {

REGISTER(DesignArea)

Vector2 DesignArea::WindowSize(float leastWidth) {
  Vector2 window = Root::ScreenSize();
  // The tighter side decides: 1024 x 768 is divided by 0.533 and becomes 1920 x 1440.
  return window / std::min(window.x / leastWidth, window.y / 1080);
}

void DesignArea::OnCreate() {
  Widget::OnCreate();
  Screen::OnResized() += Bind<&DesignArea::Fit>(this);
  Fit();
}

void DesignArea::Fit() {
  Vector2 window = WindowSize(LeastWidth);
  auto* root = Host()->FindInParents<Root>();
  auto* around = Host()->Parent() ? Host()->Parent()->FindInParents<DesignArea>() : nullptr;
  // The height in units of the space around: an outer area already counts in its own pixels,
  // otherwise the root's units apply.
  float height = around ? WindowSize(around->LeastWidth).y : root ? root->ActiveHeight() : window.y;
  float scale = height / window.y;
  Host()->SetLocalScale({scale, scale, 1});
  SetSize(window.x, window.y);
}

}  // namespace engine::ui
