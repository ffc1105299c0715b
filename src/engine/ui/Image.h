#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// A widget that shows a whole texture, or a part of it, with a material of choice.
class Image : public Widget {
 public:
  engine::Texture* Texture() const { return m_Texture; }
  void SetTexture(engine::Texture* texture);
  // The shown part as fractions; beyond 0..1 a texture that repeats does so.
  Rect UV() const { return m_UV; }
  void SetUV(const Rect& uv);

  // Shared with its other users. None is the plain one.
  engine::Material* Material() const { return m_Material; }
  void SetMaterial(engine::Material* material);
  // A copy that only this widget uses, made when first asked for.
  engine::Material* OwnMaterial();

  void MakePixelPerfect() override;
  void OnDestroy() override;
  FIELDS(Widget, m_Texture, m_UV, m_Material)

 protected:
  void Fill(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override { return m_Texture; }
  engine::Material* DrawnMaterial() const override { return m_Material; }

 private:
  Ref<engine::Texture> m_Texture;
  Rect m_UV{0, 0, 1, 1};
  Ref<engine::Material> m_Material;
  Ref<engine::Material> m_OwnMaterial;
};

}  // namespace engine::ui
