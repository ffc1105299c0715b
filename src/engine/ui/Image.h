#pragma once

#include "engine/draw/Texture.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

// A widget that shows a whole texture, or a part of it.
class Image : public Widget {
 public:
  engine::Texture* Texture() const { return m_Texture; }
  void SetTexture(engine::Texture* texture);
  // The shown part as fractions; beyond 0..1 a texture that repeats does so.
  Rect UV() const { return m_UV; }
  void SetUV(const Rect& uv);

  void MakePixelPerfect() override;
  FIELDS(Widget, m_Texture, m_UV)

 protected:
  void Fill(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override { return m_Texture; }

 private:
  Ref<engine::Texture> m_Texture;
  Rect m_UV{0, 0, 1, 1};
};

}  // namespace engine::ui
