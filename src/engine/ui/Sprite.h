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
  // Asked first. None is needed for drawings.
  engine::Atlas* Atlas() const { return m_Atlas; }
  void SetAtlas(engine::Atlas* atlas);
  // None when there is none of that name.
  const engine::Sprite* Image() const;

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
  void ReportMissing() const;
  const std::string& ShownName() const { return m_StandIn.empty() ? m_SpriteName : m_StandIn; }
  void FillTiled(Geometry& geometry, const engine::Sprite& image, const Rect& area);

  std::string m_SpriteName, m_StandIn;
  Ref<engine::Atlas> m_Atlas;
  mutable Ref<engine::Atlas> m_Drawings;  // the one that has the drawing
  bool m_IsTiled = false;
  float m_BorderScale = 0;
};

}  // namespace engine::ui
