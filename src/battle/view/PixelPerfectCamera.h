#pragma once

#include "engine/scene/Component.h"

namespace game {

// Lets the camera on its object show the same width on every screen, except where it would see beyond the
// drawings: on a screen like that of an old television.
class PixelPerfectCamera : public engine::Component {
 public:
  float ScreenWidth = 1920, ScreenHeight = 1080;  // of the drawings, in their pixels
  float TextureSize = 100;                        // so many of them are a unit of the world
  FIELDS(Component, ScreenWidth, ScreenHeight, TextureSize)

  void FitToScreen();

  void OnStart() override;
};

}  // namespace game
