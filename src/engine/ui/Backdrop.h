#pragma once

#include "engine/ui/Sprite.h"

namespace engine::ui {

// A picture behind a screen. Its object grows until the picture fills the window, and what stands on it grows
// along.
class Backdrop : public Sprite {
 public:
  void SetSize(float width, float height) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Cover();
};

}  // namespace engine::ui
