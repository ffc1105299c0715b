#include "battle/view/PixelPerfectCamera.h"

#include "engine/core/Class.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"

namespace game {

REGISTER(PixelPerfectCamera)

using engine::Screen;

void PixelPerfectCamera::OnStart() {
  FitToScreen();
  Screen::OnResized() += engine::Bind<&PixelPerfectCamera::FitToScreen>(this);
}

void PixelPerfectCamera::FitToScreen() {
  float heightByWidth = static_cast<float>(Screen::Height()) / static_cast<float>(Screen::Width());
  Get<engine::Camera>()->OrthographicSize = ScreenWidth / TextureSize * heightByWidth / 2;
}

}  // namespace game
