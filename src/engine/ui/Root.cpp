/*
 * Fits the design's units to the screen and shares the layers out among the cameras of the roots.
 * ActiveHeight decides how many units the screen's height shows; the size, the area and the
 * object's scale follow from it. The scale is renewed when a root is switched on and when the
 * screen is resized, so changed design settings need a call of Refresh.
 */
#include "engine/ui/Root.h"

#include "engine/core/Class.h"
#include "engine/draw/Screen.h"
#include "engine/scene/World.h"
#include "engine/ui/UICamera.h"

namespace engine::ui {

REGISTER(Root)

Root* Root::Create(std::string name, std::initializer_list<std::string_view> layers) {
  SceneObject* object = SceneObject::Create(std::move(name));
  object->SetLayer(Layers::Number(layers.size() == 0 ? "UI" : *layers.begin()));
  SceneObject* eye = SceneObject::Create("Camera", object);
  auto* camera = eye->Add<engine::Camera>();
  camera->OrthographicSize = 1;
  eye->Add<UICamera>();
  auto* root = object->Add<Root>();
  root->m_Camera = camera;
  root->m_Layers = Layers::Mask(layers);
  // Shared out once camera and layers are set, because a root without a camera is passed over.
  ShareLayers();
  return root;
}

// What two cameras draw is there twice, and half-transparent things show it.
void Root::ShareLayers() {
  uint32_t rest = ~Layers::Mask({"Default", "Background", "ParallaxBG", "Characters", "ParallaxFG", "Movie"});
  std::vector<Root*> roots = World::FindAll<Root>();
  std::erase_if(roots, [](const Root* root) { return !root->IsOn() || !root->m_Camera; });
  for (const Root* root : roots) rest &= ~root->m_Layers;
  // The first root without layers of its own takes all that is left; a further one gets none.
  for (const Root* root : roots)
    root->m_Camera->CullingMask = root->m_Layers ? root->m_Layers : std::exchange(rest, 0);
}

Vector2 Root::ScreenSize() {
  // At least one pixel each way, as the other methods divide by these sizes.
  return {std::max(Screen::Width(), 1), std::max(Screen::Height(), 1)};
}

float Root::ActiveHeight() const {
  Vector2 screen = ScreenSize();
  // A screen of 1920 x 1440 needs 2160 * 1440 / 1920 = 1620 units of height to show the design's
  // width. That is more than 1080, so with both settings 1620 is used and the width comes out as
  // 2160.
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
  // Makes the shown height 2 world units, which matches the camera's orthographic size of 1, half
  // the height.
  Host()->SetLocalScale(Vector3(2 / ActiveHeight()));
}

void Root::OnEnable() {
  Element::OnEnable();
  Screen::OnResized() += Bind<&Root::Refresh>(this);
  Refresh();
  ShareLayers();
}

void Root::OnDisable() {
  Element::OnDisable();
  Screen::OnResized() -= Bind<&Root::Refresh>(this);
  ShareLayers();
}

}  // namespace engine::ui
