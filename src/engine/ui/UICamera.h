#pragma once

#include "engine/draw/Camera.h"

namespace engine::ui {

// Stands beside a camera whose objects can be touched.
class UICamera : public Component {
 public:
  engine::Camera* Camera() const { return Find<engine::Camera>(); }

  // The first that is on; none when there is none.
  static UICamera* Main();
  // The one that draws a layer, the last in order if there are several.
  static UICamera* ForLayer(int layer);
  // Those that are on, the one in front first.
  static std::vector<UICamera*> AllFromFront();
};

}  // namespace engine::ui
