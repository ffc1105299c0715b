#pragma once

#include "engine/ui/Element.h"

namespace engine::ui {

// Scales everything below it so that widgets are measured in the units of one design, whatever the screen's
// size. The height that is shown spans 2 world units.
class Root : public Element {
 public:
  // A new object at the scene's root, on the layer "UI", with a camera below it that draws all layers.
  static Root* Create(std::string name);

  float DesignWidth = 2160;
  float DesignHeight = 1080;
  // With both, the whole design area stays visible.
  bool FitsWidth = true;
  bool FitsHeight = true;

  // What the screen shows, in this root's units.
  float ActiveHeight() const;
  Vector2 ActiveSize() const;
  // Units for each pixel of the screen.
  float PixelSizeAdjustment() const;
  static Vector2 ScreenSize();  // in pixels

  float Alpha() const override { return 1; }
  void SetAlpha(float) override {}
  Rect Area() const override;

  // Takes over the present screen size and settings.
  void Refresh();
  void OnEnable() override;
  void OnDisable() override;
  FIELDS(Element, DesignWidth, DesignHeight, FitsWidth, FitsHeight)

 private:
  void SetAreaInParent(const Rect&) override {}
};

}  // namespace engine::ui
