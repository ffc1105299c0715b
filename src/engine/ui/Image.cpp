#include "engine/ui/Image.h"

#include "engine/core/Class.h"
#include "engine/draw/Material.h"

namespace engine::ui {

REGISTER(Image)

void Image::SetTexture(engine::Texture* texture) {
  if (m_Texture == texture) return;
  m_Texture = texture;
  MarkChanged();
}

void Image::SetUV(const Rect& uv) {
  if (m_UV == uv) return;
  m_UV = uv;
  MarkChanged();
}

void Image::SetMaterial(engine::Material* material) {
  if (m_Material == material) return;
  m_Material = material;
  MarkChanged();
}

Material* Image::OwnMaterial() {
  if (m_OwnMaterial && m_Material == m_OwnMaterial) return m_OwnMaterial;
  Destroy(m_OwnMaterial);
  m_OwnMaterial = m_Material ? m_Material->Copy() : new engine::Material("Unlit/Transparent Colored");
  SetMaterial(m_OwnMaterial);
  return m_OwnMaterial;
}

void Image::OnDestroy() {
  Destroy(m_OwnMaterial);
}

void Image::MakePixelPerfect() {
  if (m_Texture) SetSize(m_Texture->Width() * m_UV.Width, m_Texture->Height() * m_UV.Height);
  Widget::MakePixelPerfect();
}

void Image::Fill(Geometry& geometry) {
  if (m_Texture || m_Material) geometry.AddQuad(DrawnArea(), m_UV, TintedColor().ToBytes());
}

}  // namespace engine::ui
