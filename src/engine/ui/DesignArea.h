#pragma once

#include "engine/ui/Widget.h"

namespace engine::ui {

// As large as the window. What lies below it is measured in the pixels of a screen of 1920 x 1080, in which
// screens are drawn: that much always fits, and more is seen at the sides or above and below.
class DesignArea : public Widget {
 public:
  // The window in these pixels.
  static Vector2 WindowSize();

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Fit();
};

}  // namespace engine::ui
