/*
 * Sizes its widget to the window less a fixed margin, at creation and after each resize: 1280 by
 * 720 gives 1200 by 590.
 */
#include "ui/FillsWindow.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/DesignArea.h"

namespace game {

void FillsWindow::OnCreate() {
  engine::Screen::OnResized() += engine::Bind<&FillsWindow::Fit>(this);
  Fit();
}

void FillsWindow::Fit() {
  constexpr engine::Vector2 margin(80, 130);  // of both sides together
  engine::Vector2 size = engine::ui::DesignArea::WindowSize() - margin;
  Get<engine::ui::Widget>()->SetSize(size.x, size.y);
}

REGISTER(FillsWindow)

}  // namespace game
