/*
 * Lets the image build its quad, then gives each vertex the colour of its own corner, with the
 * corner's alpha multiplied by the widget's final alpha.
 */
#include "engine/ui/GradientWidgetTexture.h"

#include "engine/core/Class.h"

namespace engine::ui {

REGISTER(GradientWidgetTexture)

void GradientWidgetTexture::Change(engine::Color& corner, engine::Color color) {
  corner = color;
  MarkChanged();
}

void GradientWidgetTexture::Fill(Geometry& geometry) {
  Image::Fill(geometry);
  const engine::Color corners[] = {m_ColorA, m_ColorB, m_ColorC, m_ColorD};
  for (size_t i = 0; i < geometry.Vertices.size(); ++i)
    geometry.Vertices[i].Color = corners[i].WithAlpha(corners[i].A * FinalAlpha()).ToBytes();
}

}  // namespace engine::ui
