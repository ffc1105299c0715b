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
  camera->OrthographicSize = std::min(ScreenWidth / camera->Aspect(), ScreenHeight) / TextureSize / 2;
}

}  // namespace game
