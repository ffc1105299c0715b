#pragma once

#include "engine/scene/Component.h"

namespace game {

// Lets the camera on its object show the same stretch of the road on every screen, both towers with it. A
// taller screen sees more sky.
class PixelPerfectCamera : public engine::Component {
 public:
  float ScreenWidth = 2140,
        ScreenHeight = 1080;  // what is seen, and the height of the drawings, in their pixels
  float TextureSize = 100;    // so many of them are a unit of the world
  FIELDS(Component, ScreenWidth, ScreenHeight, TextureSize)

  float Zoom = 1;  // so many times as large
  void FitToScreen();

  void OnStart() override;
};

}  // namespace game
