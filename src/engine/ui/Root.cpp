#include "engine/ui/Root.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/ui/UICamera.h"

namespace engine::ui {

REGISTER(Root)

Root* Root::Create(std::string name) {
  SceneObject* object = SceneObject::Create(std::move(name));
  object->SetLayer(Layers::Number("UI"));
  SceneObject* eye = SceneObject::Create("Camera", object);
  eye->Add<Camera>()->OrthographicSize = 1;
  eye->Add<UICamera>();
  return object->Add<Root>();
}

Vector2 Root::ScreenSize() {
  return {std::max(Screen::Width(), 1), std::max(Screen::Height(), 1)};
}

float Root::ActiveHeight() const {
  Vector2 screen = ScreenSize();
  float heightOfWidth = DesignWidth * screen.y / screen.x;
  if (FitsWidth && FitsHeight) return std::max(DesignHeight, heightOfWidth);
  if (FitsWidth) return heightOfWidth;
  return FitsHeight ? DesignHeight : screen.y;
}

Vector2 Root::ActiveSize() const {
  Vector2 screen = ScreenSize();
  float height = ActiveHeight();
  return {height * screen.x / screen.y, height};
}

float Root::PixelSizeAdjustment() const {
  return ActiveHeight() / ScreenSize().y;
}

Rect Root::Area() const {
  Vector2 size = ActiveSize();
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void Root::Refresh() {
  Host()->SetLocalScale(Vector3(2 / ActiveHeight()));
}

void Root::OnEnable() {
  Element::OnEnable();
  Screen::OnResized() += Bind<&Root::Refresh>(this);
  Refresh();
}

void Root::OnDisable() {
  Element::OnDisable();
  Screen::OnResized() -= Bind<&Root::Refresh>(this);
}

}  // namespace engine::ui
