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
  engine::Vector2 size = engine::ui::DesignArea::WindowSize() - Margin;
  Get<engine::ui::Widget>()->SetSize(size.x, size.y);
}

REGISTER(FillsWindow)

}  // namespace game
