#pragma once

#include <initializer_list>

#include "engine/ui/Element.h"

namespace engine {
class Camera;
}

namespace engine::ui {

// Scales everything below it so that widgets are measured in the units of one design, whatever the screen's
// size. The height that is shown spans 2 world units.
class Root : public Element {
 public:
  // A new object at the scene's root, on the first of its layers, with a camera below it that draws them.
  // Without any it is on "UI", and draws all of the screen's layers that no other root draws.
  static Root* Create(std::string name, std::initializer_list<std::string_view> layers = {});
  engine::Camera* Camera() const { return m_Camera; }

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
  static void ShareLayers();

  Ref<engine::Camera> m_Camera;
  uint32_t m_Layers = 0;
};

}  // namespace engine::ui
