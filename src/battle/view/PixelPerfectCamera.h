#pragma once

#include "engine/scene/Component.h"

namespace game {

// Lets the camera on its object show the same width on every screen.
class PixelPerfectCamera : public engine::Component {
 public:
  float ScreenWidth = 1920;  // of the drawings, in their pixels
  float TextureSize = 100;   // so many of them are a unit of the world
  FIELDS(Component, ScreenWidth, TextureSize)

  void OnStart() override;

 private:
  void FitToScreen();
};

}  // namespace game
