#include "engine/ui/Backdrop.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/DesignArea.h"

namespace engine::ui {

REGISTER(Backdrop)

void Backdrop::SetSize(float width, float height) {
  Sprite::SetSize(width, height);
  Cover();
}

void Backdrop::OnEnable() {
  Sprite::OnEnable();
  Screen::OnResized() += Bind<&Backdrop::Cover>(this);
  Cover();
}

void Backdrop::OnDisable() {
  Sprite::OnDisable();
  Screen::OnResized() -= Bind<&Backdrop::Cover>(this);
}

void Backdrop::Cover() {
  Vector2 window = DesignArea::WindowSize();
  float scale = std::max({1.f, window.x / std::max(Width(), 1.f), window.y / std::max(Height(), 1.f)});
  Host()->SetLocalScale({scale, scale, 1});
}

}  // namespace engine::ui
