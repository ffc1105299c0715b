#pragma once

#include "engine/ui/Image.h"

namespace engine::ui {

// An image with a colour of its own in each corner, from the lower left one on with the clock.
class GradientWidgetTexture final : public Image {
 public:
  engine::Color ColorA() const { return m_ColorA; }
  engine::Color ColorB() const { return m_ColorB; }
  engine::Color ColorC() const { return m_ColorC; }
  engine::Color ColorD() const { return m_ColorD; }
  void SetColorA(engine::Color color) { Change(m_ColorA, color); }
  void SetColorB(engine::Color color) { Change(m_ColorB, color); }
  void SetColorC(engine::Color color) { Change(m_ColorC, color); }
  void SetColorD(engine::Color color) { Change(m_ColorD, color); }
  FIELDS(Image, m_ColorA, m_ColorB, m_ColorC, m_ColorD)

 protected:
  void Fill(Geometry& geometry) override;

 private:
  void Change(engine::Color& corner, engine::Color color);

  engine::Color m_ColorA, m_ColorB, m_ColorC, m_ColorD;
};

}  // namespace engine::ui
