#pragma once

#include "engine/draw/Atlas.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// A widget that shows a picture: one of the game's drawings ("icon-gold"), or a sprite of an atlas. One with
// borders keeps their size when it is stretched.
class Sprite : public Widget {
 public:
  // "" shows nothing, and a name that doesn't exist a pink box.
  const std::string& SpriteName() const { return m_SpriteName; }
  void SetSpriteName(std::string name);
  // Shown in place of that one until it is "" again: for what shows a state, and leaves the image to others.
  void SetStandIn(std::string name);

  // Repeats the image instead of stretching it.
  bool IsTiled() const { return m_IsTiled; }
  void SetTiled(bool tiled);
  // Of its borders, or of its tiles; 0 lets the image decide.
  float BorderScale() const { return m_BorderScale; }
  void SetBorderScale(float scale);

  // The natural size of the image, without what stands out of the widget.
  Vector2 ImageSize() const;
  void MakePixelPerfect() override;
  FIELDS(Widget, m_SpriteName, m_Atlas, m_IsTiled, m_BorderScale)

 protected:
  void Fill(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override;

 private:
  const engine::Sprite* Source() const;
  void FillTiled(Geometry& geometry, const engine::Sprite& image, const Rect& area);

  Ref<engine::Atlas> m_Atlas;
  std::string m_SpriteName, m_StandIn;
  SpriteStyle m_Style = SpriteStyle::Simple;
};

}  // namespace engine::ui
