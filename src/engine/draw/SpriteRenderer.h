#pragma once

#include "engine/draw/Atlas.h"
#include "engine/draw/Renderer.h"

namespace engine {

// Shows one image in the scene, 100 of its pixels for each world unit.
class SpriteRenderer : public Renderer {
 public:
  Ref<engine::Sprite> Sprite;
  // Or one of an atlas, by its name.
  Ref<engine::Atlas> Atlas;
  std::string SpriteName;
  engine::Color Color;
  bool FlipX = false;
  FIELDS(Renderer, Sprite, Atlas, SpriteName, Color, FlipX)

  engine::Color* Tint() override { return &Color; }
  engine::Bounds Bounds() const override;

 protected:
  void OnDraw() override;

 private:
  int m_DrawnSprite = -1;  // its id
  engine::Color m_DrawnColor;
  bool m_DrawnFlipX = false;
};

}  // namespace engine
