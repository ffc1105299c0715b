#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class SkeletonRenderer;

// Shows a skeleton as one of a panel's widgets: in their order, clipped and faded with them. The renderer on
// the same object holds the skeleton and no longer draws itself. Its images come from one atlas.
class SkeletonWidget : public ui::Widget {
 public:
  SkeletonRenderer* Model() const;

  void OnCreate() override;
  void OnLateUpdate() override;

 protected:
  void Fill(Geometry& geometry) override;
  engine::Texture* DrawnTexture() const override;
  float Opacity() const override;

 private:
  int m_DrawnVersion = -1;
};

}  // namespace engine
