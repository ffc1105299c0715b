#pragma once

#include "engine/ui/Widget.h"

namespace engine::ui {

// As large as the window. What lies below it is measured in the pixels of a screen of 1920 x 1080, in which
// screens are drawn: that much always fits, and more is seen at the sides or above and below.
class DesignArea : public Widget {
 public:
  // The window in these pixels. What is arranged anew for slim windows needs fewer of them from side to side.
  static Vector2 WindowSize(float leastWidth = 1920);
  float LeastWidth = 1920;
  FIELDS(Widget, LeastWidth)

  void OnCreate() override;

 private:
  void Fit();
};

}  // namespace engine::ui
