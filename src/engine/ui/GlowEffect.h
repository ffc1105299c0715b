#pragma once

#include "engine/ui/Widget.h"

namespace engine::ui {

class GlowEffectInstance;

// A soft light around the picture or text on the same object. It lies beneath all that has the widget's
// depth.
class GlowEffect : public Component {
 public:
  Color GlowColor;
  float GlowSize = 10;  // how far it reaches, in units
  float GlowStrengh = 0.5f;
  int LayerOffset = 0;  // of its depth
  FIELDS(Component, GlowColor, GlowSize, GlowStrengh, LayerOffset)

  // Makes it grow and shrink, in so many seconds each. While it does, another call changes nothing.
  void Blink(float duration, float minGlowSize, float maxGlowSize);
  // It has its own size again.
  void StopBlink() { m_HalfPeriod = 0; }
  float PresentSize() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnUpdate() override;

 private:
  Ref<GlowEffectInstance> m_Glow;
  float m_HalfPeriod = 0, m_Smallest = 0, m_Largest = 0;
  double m_Since = 0;
};

// What is drawn of it: each quad of the original, enlarged, so that the light has room beyond the edges.
class GlowEffectInstance final : public Widget {
 public:
  void Follow(GlowEffect* effect);
  void Light();

  Rect Area() const override;

 protected:
  void Fill(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override;

 private:
  Ref<GlowEffect> m_Effect;
  Ref<Widget> m_Original;
  float m_Room = 0;          // on each side, in units
  float m_PixelsInUnit = 1;  // of the texture
};

}  // namespace engine::ui
