/*
 * Puts the picture of the renderer on the same object into a widget, and marks itself changed when
 * the skeleton's version is another than last time.
 */
#include "engine/skeleton/SkeletonWidget.h"

#include "engine/core/Class.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace engine {

REGISTER(SkeletonWidget)

SkeletonRenderer* SkeletonWidget::Model() const {
  return Find<SkeletonRenderer>();
}

void SkeletonWidget::OnCreate() {
  Model()->SetEnabled(false);
}

void SkeletonWidget::OnLateUpdate() {
  Skeleton* skeleton = Model()->Skeleton();
  if (!skeleton || skeleton->Version() == m_DrawnVersion) return;
  m_DrawnVersion = skeleton->Version();
  MarkChanged();
}

void SkeletonWidget::Fill(Geometry& geometry) {
  const Geometry& model = Model()->Picture().Geometry;
  geometry.Vertices = model.Vertices;
  geometry.Indices = model.Indices;
  // The widget's colour is taken without its alpha, as fading goes its own way through Opacity.
  for (Vertex& vertex : geometry.Vertices)
    vertex.Color = (engine::Color(vertex.Color) * Color().WithAlpha(1)).ToBytes();
}

float SkeletonWidget::Opacity() const {
  return FinalAlpha() * Model()->Skeleton()->Tint.A;
}

engine::Texture* SkeletonWidget::DrawnTexture() const {
  return Model()->Picture().Texture;
}

}  // namespace engine
