/*
 * Draws one quad with the chosen part of a texture.
 */
#include "engine/ui/Image.h"

#include "engine/core/Class.h"

namespace engine::ui {

REGISTER(Image)

void Image::SetTexture(engine::Texture* texture) {
  if (m_Texture == texture) return;
  m_Texture = texture;
  MarkChanged();
}

void Image::SetUV(const Rect& uv) {
  m_UV = uv;
  MarkChanged();
}

void Image::MakePixelPerfect() {
  // A texture 200 wide with a UV width of 0.5 makes the widget 100 wide.
  if (m_Texture) SetSize(m_Texture->Width() * m_UV.Width, m_Texture->Height() * m_UV.Height);
  Widget::MakePixelPerfect();
}

// A material is enough to draw without a texture.
void Image::Fill(Geometry& geometry) {
  if (m_Texture || Material()) geometry.AddQuad(DrawnArea(), m_UV, TintedColor().ToBytes());
}

}  // namespace engine::ui
