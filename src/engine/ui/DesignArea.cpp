#include "engine/ui/DesignArea.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/Root.h"

namespace engine::ui {

REGISTER(DesignArea)

Vector2 DesignArea::WindowSize() {
  Vector2 window = Root::ScreenSize();
  return window / std::min(window.x / 1920, window.y / 1080);
}

void DesignArea::OnCreate() {
  Widget::OnCreate();
  Screen::OnResized() += Bind<&DesignArea::Fit>(this);
  Fit();
}

void DesignArea::Fit() {
  Vector2 window = WindowSize();
  auto* root = Host()->FindInParents<Root>();
  bool isInsideAnother = Host()->Parent() && Host()->Parent()->FindInParents<DesignArea>();
  float scale = root && !isInsideAnother ? root->ActiveHeight() / window.y : 1;
  Host()->SetLocalScale({scale, scale, 1});
  SetSize(window.x, window.y);
}

}  // namespace engine::ui
