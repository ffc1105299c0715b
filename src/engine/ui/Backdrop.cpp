/*
 * Scales the object evenly until the picture covers the window, again after each change of its
 * size or the screen's, and then limits how far it stands aside.
 */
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

void Backdrop::OnCreate() {
  Sprite::OnCreate();
  Screen::OnResized() += Bind<&Backdrop::Cover>(this);
  // Read before Cover, which overwrites the position with the limited one.
  m_Aside = Host()->LocalPosition().x;
  Cover();
}

void Backdrop::Cover() {
  Vector2 window = DesignArea::WindowSize();
  // The larger ratio wins, and it never shrinks: 1920 x 1080 in a window of 2400 x 1080 gives
  // 1.25.
  float scale = std::max({1.f, window.x / std::max(Width(), 1.f), window.y / std::max(Height(), 1.f)});
  Host()->SetLocalScale({scale, scale, 1});
  if (m_Aside == 0) return;
  Vector3 place = Host()->LocalPosition();
  // What sticks out on each side: a width of 2200 at scale 1 in a window of 1920 leaves 140.
  const float room = (Width() * scale - window.x) / 2;
  place.x = std::clamp(m_Aside, -room, room);
  Host()->SetLocalPosition(place);
}

}  // namespace engine::ui
