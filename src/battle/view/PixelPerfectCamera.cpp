/*
 * Fits the camera to a fixed width of the world, at the start and after each change of the
 * screen's size.
 */
#include "battle/view/PixelPerfectCamera.h"

#include "engine/core/Class.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

namespace game {

REGISTER(PixelPerfectCamera)

void PixelPerfectCamera::OnStart() {
  FitToScreen();
  engine::Screen::OnResized() += engine::Bind<&PixelPerfectCamera::FitToScreen>(this);
}

void PixelPerfectCamera::FitToScreen() {
  auto* camera = Get<engine::Camera>();
  // By default 21.4 units are seen across; an aspect of 2 makes that 10.7 in height.
  const float height = ScreenWidth / Zoom / TextureSize / camera->Aspect();
  camera->OrthographicSize = height / 2;
  // The road lies above the cards, but nothing is seen below the drawings.
  constexpr float road = -1.8f, roadsPlace = 0.285f;
  // For that height the edge lies at about -4.85; it never goes below -5.4.
  const float lowerEdge = std::max(road - roadsPlace * height, -ScreenHeight / TextureSize / 2);
  engine::Vector3 place = Host()->LocalPosition();
  Host()->SetLocalPosition({place.x, lowerEdge + height / 2, place.z});
}

}  // namespace game
