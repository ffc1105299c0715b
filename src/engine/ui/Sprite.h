#pragma once

#include "engine/core/EnumTable.h"
#include "engine/draw/Atlas.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// Sliced keeps the size of the image's borders; tiled repeats the image.
ENUM(SpriteStyle, Simple, Sliced, Tiled);

// A widget that shows one image of an atlas.
class Sprite : public Widget {
 public:
  engine::Atlas* Atlas() const { return m_Atlas; }
  void SetAtlas(engine::Atlas* atlas);
  // Nothing is drawn for "" or a name that the atlas lacks.
  const std::string& SpriteName() const { return m_SpriteName; }
  void SetSpriteName(std::string name);
  // Shown in place of that one until it is "" again: for what shows a state, and leaves the image to others.
  void SetStandIn(std::string name);

  SpriteStyle Style() const { return m_Style; }
  void SetStyle(SpriteStyle style);

  // The size of the image, cut-off transparent pixels included.
  Vector2 ImageSize() const;
  void MakePixelPerfect() override;
  FIELDS(Widget, m_Atlas, m_SpriteName, m_Style)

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
