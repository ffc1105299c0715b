#pragma once

#include "engine/ui/Sprite.h"

namespace engine::ui {

// A picture behind a screen. Its object grows until the picture fills the window, and what stands on it grows
// along. One that its template moves aside goes only as far as it covers the window.
class Backdrop : public Sprite {
 public:
  void SetSize(float width, float height) override;
  void OnCreate() override;

 private:
  void Cover();

  float m_Aside = 0;  // its place as the template has it
};

}  // namespace engine::ui
